#pragma once

// The classes that pages, rows and widgets refer to by their fields. Each .cpp file includes those that it uses.

namespace engine {
class Canvas;
class CanvasGroup;
class Component;
class Graphic;
class Image;
class InputField;
class Material;
class MeshGraphic;
class RectTransform;
class SceneObject;
class Selectable;
class Slider;
class Sprite;
class Text;
class Texture;
} // namespace engine

class AssetLoader;
class ButtonEx;
class DynamicElements;
class DynamicList;
class ImageEx;
class InputFieldEx;
class LongDownableButton;
class MultiShift;
class PageEvent;
class RawImageEx;
class RichText;
class ScrollRectEx;
class SliderEx;
class SplitAlphaImage;
class SplitAlphaRawImage;
class Switcher;
class SwitcherGroup;
class TemplateLinker;
class TextEx;
class ToggleEx;
class TweenGroup;
