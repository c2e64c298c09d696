// Shows web pages for the client, by the system's own engine. The client starts it beside itself: socket 3 takes orders
// and tells news, each as "word length\n" and so many bytes; memory 4 holds the picture, four bytes a pixel.
// It ends with its client.
#include <algorithm>
#include <cstdio>
#include <cstring>
#include <string>
#include <string_view>

#include <glib-unix.h>
#include <sys/mman.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <unistd.h>
#include <webkit2/webkit2.h>

namespace {

constexpr int newsSocket = 3, pictureMemory = 4;

// The length counts the bytes of the text alone: Tell("picture", "640 480") sends "picture 7", a
// line break and the seven bytes. One send may take only a part, hence the loop. MSG_NOSIGNAL
// turns a closed socket into an error result instead of a signal that would kill the process.
void Tell(std::string_view word, std::string_view text = "") {
  const std::string message = std::string(word) + " " + std::to_string(text.size()) + "\n" + std::string(text);
  for (size_t sent = 0; sent < message.size();) {
    const ssize_t count = send(newsSocket, message.data() + sent, message.size() - sent, MSG_NOSIGNAL);
    if (count <= 0) _exit(0); // the client is gone
    sent += size_t(count);
  }
}

// A string_view must not be made from null, which the engine may give for a missing address.
std::string_view Text(const char* text) {
  return text ? text : "";
}

// One web view in an offscreen window, driven by the GTK main loop. Orders come in through
// OnOrders, are cut apart by TakeOrder and carried out by Obey; the engine's signals go out as
// news through Tell. It all runs on the main loop's thread, so the fields need no lock.
class Browser {
 public:
  Browser() {
    struct stat memory;
    fstat(pictureMemory, &memory);
    // The size of the memory decides how large a picture may be; Draw checks against it.
    size_ = size_t(memory.st_size);
    pixels_ = static_cast<unsigned char*>(mmap(nullptr, size_, PROT_READ | PROT_WRITE, MAP_SHARED, pictureMemory, 0));

    // An ephemeral context keeps cookies and other website data in memory only.
    WebKitWebContext* context = webkit_web_context_new_ephemeral();
    view_ = WEBKIT_WEB_VIEW(webkit_web_view_new_with_context(context));
    settings_ = webkit_web_view_get_settings(view_);
    webkit_settings_set_hardware_acceleration_policy(settings_, WEBKIT_HARDWARE_ACCELERATION_POLICY_NEVER);
    webkit_settings_set_enable_smooth_scrolling(settings_, FALSE); // a finger moves the page
    window_ = gtk_offscreen_window_new();
    gtk_container_add(GTK_CONTAINER(window_), GTK_WIDGET(view_));

    g_signal_connect(view_, "decide-policy", G_CALLBACK(OnDecidePolicy), this);
    g_signal_connect(view_, "load-changed", G_CALLBACK(OnLoadChanged), this);
    // TRUE stops the signal here, so no menu opens.
    g_signal_connect(view_, "context-menu", G_CALLBACK(+[]() -> gboolean { return TRUE; }), nullptr);
    g_signal_connect(view_, "web-process-terminated", G_CALLBACK(+[]() { _exit(1); }), nullptr);
    g_signal_connect(window_, "damage-event", G_CALLBACK(OnDamage), this);
    // A hang-up also calls OnOrders, where recv then gives 0 and the process ends.
    g_unix_fd_add(newsSocket, GIOCondition(G_IO_IN | G_IO_HUP), OnOrders, this);
    // Told last, when the handlers are connected and orders can be taken.
    Tell("ready");
  }

 private:
  // Every address that the page wants to go to is asked for first.
  static gboolean OnDecidePolicy(WebKitWebView*, WebKitPolicyDecision* decision, WebKitPolicyDecisionType type,
                                 Browser* self) {
    // FALSE leaves responses to the engine's default; the other two types are both navigation
    // decisions, as the cast below needs.
    if (type == WEBKIT_POLICY_DECISION_TYPE_RESPONSE) return FALSE;
    auto* action = webkit_navigation_policy_decision_get_navigation_action(WEBKIT_NAVIGATION_POLICY_DECISION(decision));
    const char* address = webkit_uri_request_get_uri(webkit_navigation_action_get_request(action));
    // Only one question is open at a time: a newer one refuses the older, since the client's
    // answer doesn't say which address it means.
    if (self->decision_) webkit_policy_decision_ignore(self->decision_);
    g_clear_object(&self->decision_);
    // The reference keeps the decision alive after this handler returns. With TRUE returned, the
    // engine waits until Decide uses or ignores it.
    self->decision_ = WEBKIT_POLICY_DECISION(g_object_ref(decision));
    self->opensWindow_ = type == WEBKIT_POLICY_DECISION_TYPE_NEW_WINDOW_ACTION;
    self->asked_ = Text(address);
    Tell("ask", self->asked_);
    return TRUE;
  }

  void Decide(bool isAllowed) {
    // An answer without an open question does nothing.
    if (!decision_) return;
    if (isAllowed && !opensWindow_) {
      webkit_policy_decision_use(decision_);
    } else {
      webkit_policy_decision_ignore(decision_);
    }
    g_clear_object(&decision_);
    // A new window is refused even when allowed, and its address is loaded in this view instead.
    if (isAllowed && opensWindow_) webkit_web_view_load_uri(view_, asked_.c_str()); // there is only this one
  }

  static void OnLoadChanged(WebKitWebView* view, WebKitLoadEvent event, Browser*) {
    // By now redirects are done, so this address can differ from the one asked about.
    if (event == WEBKIT_LOAD_COMMITTED) Tell("page", Text(webkit_web_view_get_uri(view)));
    // This comes after a failed load too.
    if (event == WEBKIT_LOAD_FINISHED) Tell("finished");
  }

  // The next picture waits until the client has seen this one.
  static gboolean OnDamage(GtkWidget*, GdkEvent*, Browser* self) {
    // Damage that comes before the client is ready only leaves this flag set, so many changes end
    // in one picture.
    self->isDamaged_ = true;
    self->Draw();
    return FALSE;
  }

  // Called for damage and for "seen"; whichever comes last of the two paints. After that isSeen_
  // stays false until the client answers, so the shared memory isn't painted over while it reads.
  void Draw() {
    cairo_surface_t* shown = gtk_offscreen_window_get_surface(GTK_OFFSCREEN_WINDOW(window_));
    const bool fits = size_t(width_) * size_t(height_) * 4 <= size_;
    // Returning early leaves both flags as they were, so a later call can still paint the damage.
    if (!isSeen_ || !isDamaged_ || !shown || width_ < 1 || height_ < 1 || !fits) return;
    isSeen_ = isDamaged_ = false;
    // The surface lies directly on the shared memory, with rows of width * 4 bytes and no padding:
    // 640 by 480 takes 1228800 bytes.
    cairo_surface_t* picture =
        cairo_image_surface_create_for_data(pixels_, CAIRO_FORMAT_RGB24, width_, height_, width_ * 4);
    cairo_t* pen = cairo_create(picture);
    cairo_set_source_surface(pen, shown, 0, 0);
    cairo_paint(pen);
    cairo_destroy(pen);
    // Finishing completes the drawing into the memory, which must happen before the client is
    // told.
    cairo_surface_finish(picture);
    cairo_surface_destroy(picture);
    Tell("picture", std::to_string(width_) + " " + std::to_string(height_));
  }

  static gboolean OnOrders(int, GIOCondition, void* data) {
    auto* self = static_cast<Browser*>(data);
    char part[1 << 16];
    const ssize_t count = recv(newsSocket, part, sizeof part, 0);
    if (count <= 0) _exit(0);
    // A read may end inside an order or hold several, so the bytes are gathered and each complete
    // order is taken.
    self->received_.append(part, size_t(count));
    while (self->TakeOrder()) {
    }
    return TRUE;
  }

  // Takes one order off the front, or gives false until all of it is there. For "size 7", a line
  // break and "640 480", end is 6 and length 7, so 14 bytes are needed. The length must be written
  // even when it is 0, since stoul throws without digits.
  bool TakeOrder() {
    const size_t end = received_.find('\n');
    if (end == received_.npos) return false;
    const size_t space = received_.find(' ');
    const size_t length = std::stoul(received_.substr(space + 1));
    if (received_.size() < end + 1 + length) return false;
    const std::string word = received_.substr(0, space), text = received_.substr(end + 1, length);
    received_.erase(0, end + 1 + length);
    Obey(word, text);
    return true;
  }

  void Obey(const std::string& word, const std::string& text) {
    const size_t line = text.find('\n'); // some have two parts
    // Without a line break, first is the whole text and rest is empty.
    const std::string first = text.substr(0, line), rest = line == text.npos ? "" : text.substr(line + 1);
    double x = 0, y = 0, dx = 0, dy = 0;
    if (word == "size") {
      std::sscanf(text.c_str(), "%d %d", &width_, &height_);
      gtk_widget_set_size_request(GTK_WIDGET(view_), width_, height_);
      gtk_window_resize(GTK_WINDOW(window_), width_, height_);
      // Showing the window also realizes the view, whose GDK window NewEvent needs; so "size" must
      // come before clicks, scrolling and keys.
      gtk_widget_show_all(window_);
    } else if (word == "zoom") {
      // Reads a decimal point whatever the system's locale is.
      webkit_web_view_set_zoom_level(view_, g_ascii_strtod(text.c_str(), nullptr));
    } else if (word == "agent") {
      webkit_settings_set_user_agent(settings_, text.c_str());
    } else if (word == "load") {
      webkit_web_view_load_uri(view_, text.c_str());
    } else if (word == "post") {
      Post(first, rest);
    } else if (word == "html") {
      webkit_web_view_load_html(view_, text.c_str(), nullptr);
    } else if (word == "script") { // for that page only
      // The page may have changed while the order was under way; the script is then dropped.
      if (first != Text(webkit_web_view_get_uri(view_))) return;
      webkit_web_view_evaluate_javascript(view_, rest.c_str(), -1, nullptr, nullptr, nullptr, nullptr, nullptr);
    } else if (word == "allow" || word == "refuse") {
      Decide(word == "allow");
    } else if (word == "seen") {
      isSeen_ = true;
      Draw();
    } else if (word == "click" && std::sscanf(text.c_str(), "%lf %lf", &x, &y) == 2) {
      Click(x, y);
    } else if (word == "scroll" && std::sscanf(text.c_str(), "%lf %lf %lf %lf", &x, &y, &dx, &dy) == 4) {
      Scroll(x, y, dx, dy);
    } else if (word == "key") {
      PressKey(gdk_keyval_from_name(text.c_str()));
    } else if (word == "type") {
      // Only the first character of the text is pressed.
      PressKey(gdk_unicode_to_keyval(g_utf8_get_char(text.c_str())));
    } else if (word == "forget") {
      WebKitWebsiteDataManager* data = webkit_web_view_get_website_data_manager(view_);
      // A time span of 0 means cookies of any age.
      webkit_website_data_manager_clear(data, WEBKIT_WEBSITE_DATA_COOKIES, 0, nullptr, nullptr, nullptr);
    }
  }

  // The engine has no request with a body: a form sends it.
  void Post(const std::string& address, const std::string& body) {
    const auto escape = [](const std::string& text) {
      char* escaped = g_markup_escape_text(text.c_str(), gssize(text.size()));
      const std::string copy = escaped;
      g_free(escaped);
      return copy;
    };
    std::string form = "<form method=post action=\"" + escape(address) + "\">";
    for (size_t at = 0; at < body.size();) {
      // For the last field find gives npos, which min turns into the end of the body.
      const size_t end = std::min(body.find('&', at), body.size());
      const std::string field = body.substr(at, end - at);
      const size_t equals = std::min(field.find('='), field.size());
      const auto decode = [&](const std::string& text) {
        // A malformed escape gives null, which becomes an empty text. The value is escaped for
        // markup only after decoding, so that a decoded quote can't end the attribute.
        char* decoded = g_uri_unescape_string(text.c_str(), nullptr);
        const std::string copy(Text(decoded));
        g_free(decoded);
        return escape(copy);
      };
      form += "<input type=hidden name=\"" + decode(field.substr(0, equals)) + "\" value=\"" +
              decode(field.substr(std::min(equals + 1, field.size()))) + "\">";
      at = end + 1;
    }
    webkit_web_view_load_html(view_, (form + "</form><script>document.forms[0].submit()</script>").c_str(), nullptr);
  }

  GdkEvent* NewEvent(GdkEventType type) const {
    GdkEvent* event = gdk_event_new(type);
    // The event owns a reference to its window, which gdk_event_free in Send gives back.
    event->any.window = GDK_WINDOW(g_object_ref(gtk_widget_get_window(GTK_WIDGET(view_))));
    event->any.send_event = TRUE;
    GdkSeat* seat = gdk_display_get_default_seat(gdk_display_get_default());
    const bool isKey = type == GDK_KEY_PRESS || type == GDK_KEY_RELEASE;
    gdk_event_set_device(event, isKey ? gdk_seat_get_keyboard(seat) : gdk_seat_get_pointer(seat));
    return event;
  }
  void Send(GdkEvent* event) const {
    gtk_widget_event(GTK_WIDGET(view_), event);
    gdk_event_free(event);
  }

  void Click(double x, double y) {
    // Without the focus, later keys would not reach the page's input.
    gtk_widget_grab_focus(GTK_WIDGET(view_));
    for (const GdkEventType type : {GDK_BUTTON_PRESS, GDK_BUTTON_RELEASE}) {
      GdkEvent* event = NewEvent(type);
      event->button.x = x;
      event->button.y = y;
      event->button.button = 1;
      event->button.time = guint32(g_get_monotonic_time() / 1000);
      // The state tells what was held just before the event, so only the release has the button in
      // it.
      if (type == GDK_BUTTON_RELEASE) event->button.state = GDK_BUTTON1_MASK;
      Send(event);
    }
  }

  void Scroll(double x, double y, double dx, double dy) {
    GdkEvent* event = NewEvent(GDK_SCROLL);
    event->scroll.x = x;
    event->scroll.y = y;
    // The deltas count only with the smooth direction.
    event->scroll.direction = GDK_SCROLL_SMOOTH;
    event->scroll.delta_x = dx;
    event->scroll.delta_y = dy;
    event->scroll.time = guint32(g_get_monotonic_time() / 1000);
    Send(event);
  }

  void PressKey(guint key) {
    // A key is pressed and released at once, without modifiers.
    for (const GdkEventType type : {GDK_KEY_PRESS, GDK_KEY_RELEASE}) {
      GdkEvent* event = NewEvent(type);
      event->key.keyval = key;
      event->key.time = guint32(g_get_monotonic_time() / 1000);
      Send(event);
    }
  }

  unsigned char* pixels_;
  size_t size_;
  int width_ = 0, height_ = 0;
  bool isSeen_ = true, isDamaged_ = false;

  GtkWidget* window_;
  WebKitWebView* view_;
  WebKitSettings* settings_;
  WebKitPolicyDecision* decision_ = nullptr; // waits for the client
  std::string asked_;
  bool opensWindow_ = false;
  // Bytes of orders that are not yet complete.
  std::string received_;
};

} // namespace

int main(int count, char** words) {
  if (!gtk_init_check(&count, &words)) return 1; // there is no display
  // Made after GTK is ready, since the constructor creates widgets; static, because the signal
  // handlers keep its address. Nothing here quits the main loop: the process ends through _exit.
  static Browser browser;
  gtk_main();
}
