// Pictures as light: they brighten what lies behind them.

#include WidgetParts
#blend SourceAlpha One
void main() { result = WidgetColor(); }
