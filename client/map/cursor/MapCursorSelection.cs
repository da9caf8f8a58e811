/*
 * Puts a frame around its icon when selected and animates the icon's button along with it.
 * SetDaridIcon has to come first; Select then moves the frame into the icon's bounding box and
 * starts the corner, fade and scale animations. OnFrame applies scale and tint to the button until
 * all has faded out, and _refreshAnims lets it rest after that. Since the button belongs to the
 * icon, OnDisable has to put its look back.
 */
using Zorvik.UI;

namespace Map;

/// <summary>The frame around a selected map icon. Each icon has its own frame.</summary>
public sealed class MapCursorSelection : Component
{
    [Authored]
    internal UiRect _rootTransform = null!;

    [Authored]
    internal CanvasGroupFader _selectionFader = null!;

    [Authored]
    internal MapCursorAnimation _selectionAnimations = null!;

    [Authored]
    internal UiRect? _selectionGlow;

    /// <summary>A factor for the button's scale during the animation. The curve must end at 1.</summary>
    [Authored]
    internal AnimationCurve _curvesIconScaleAnim = new();

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _iconScaleAnimDuration = 0.3f;

    [Authored]
    internal bool _iconScaleAnimEnable;

    [Authored]
    internal Color _customImageColorDark;

    private UIMapDaridIcon? _daridIcon;
    private List<Image> _imageList = [];
    private float _scaleTimer;

    /// <summary>The button's scale without the animation. Some icons have smaller buttons than others.</summary>
    private Vector3 _normalScale = Vector3.One;
    /// <summary>
    /// Cleared by OnFrame once the frame has faded out and the scale animation is over; Select and
    /// FadeIn set it again.
    /// </summary>
    private bool _refreshAnims = true;

    public UiRect RootTransform => _rootTransform;

    private UIMapDaridIcon? Icon => _daridIcon != null && _daridIcon.ButtonNormal is not null ? _daridIcon : null;

    public void SetDaridIcon(UIMapDaridIcon icon)
    {
        _daridIcon = icon;
        _imageList = icon.GetButtonImages();
    }

    public void Select()
    {
        // Without an icon or a bounding box there is nothing to frame, and the selection is
        // silently ignored.
        if (_daridIcon == null || _daridIcon.SelectionBoundingBox is not { } box)
            return;
        _refreshAnims = true;
        if (_iconScaleAnimEnable && Icon?.GetButtonSclableRectTransform() is { } button)
        {
            // While the animation runs, the button has a passing scale that mustn't be taken for
            // the normal one. If a button of 0.8 stood at 1.0 when selected again, it would stay
            // too large.
            if (_scaleTimer <= 0f)
                _normalScale = button.LocalScale;
            _scaleTimer = _iconScaleAnimDuration;
        }
        _rootTransform.SceneObject.SetActive(true);
        _rootTransform.SetParent(box, keepWorldPlace: false);
        _rootTransform.SetSize(box.Size);
        _rootTransform.LocalPosition = Vector3.Zero;
        // An icon whose info has a glow of its own gets none from the frame, as a scale of 0
        // switches it off.
        ShowGlow(_daridIcon.MapInfo is { HaveGlow: true } ? 0f : _daridIcon.SelectionGlowScale);
        _selectionAnimations.AnimationIn();
        // Makes the fade start from nothing, even if the frame was still partly visible.
        _selectionFader.ForceFadeOut();
        _selectionFader.FadeIn();
    }

    public void Unselect()
    {
        _selectionAnimations.AnimationOut();
        _selectionFader.FadeOut();
    }

    public void FadeIn()
    {
        _refreshAnims = true;
        _selectionFader.FadeIn();
    }

    public void ForceHide() => _selectionFader.ForceFadeOut();

    public bool IsInactiveOrFadingOut() => !SceneObject.ActiveInHierarchy || _selectionFader.IsFadingOut() || _selectionFader.IsFadedOut();

    /// <summary>Returns the icon's position relative to its parent.</summary>
    public Vector3 GetDaridIconLocalPosition()
    {
        if (_daridIcon != null)
            return _daridIcon.RootRectTransform.LocalPosition;
        Logger.LogError(nameof(MapCursorSelection), "no icon");
        return Vector3.Zero;
    }

    public void SetButtonScale(float scale)
    {
        // Relative to _normalScale, so 1 gives the button its own size back, not a scale of 1.
        if (_daridIcon != null && _daridIcon.GetButtonSclableRectTransform() is { } button)
            button.LocalScale = _normalScale * scale;
    }

    /// <param name="coef">From 0 for the normal colour to 1 for the darkest.</param>
    public void SetButtonImageDarkColor(float coef)
    {
        var color = Color.Lerp(Color.White, _customImageColorDark, coef);
        foreach (Image image in _imageList)
            if (image != null)
                image.Color = color;
    }

    protected override void OnFrame()
    {
        if (!_refreshAnims)
            return;
        if (_scaleTimer > 0f)
        {
            _scaleTimer = MathF.Max(0f, _scaleTimer - Clock.FrameTime);
            // Progress runs from 0 to 1: with 0.1 of 0.3 seconds left, the curve is read at about
            // 0.67.
            SetButtonScale(_curvesIconScaleAnim.Evaluate(Maths.Clamp01(1f - _scaleTimer / _iconScaleAnimDuration)));
        }
        if (Icon is null)
            return;
        // Darkest at the pulse's low point: fully faded in, a coefficient of 0.25 gives 0.75. Once
        // faded out this is 0, so the last pass before the flag is cleared restores the normal
        // colour.
        SetButtonImageDarkColor(Maths.Clamp01(_selectionFader.GetValue() * (1f - _selectionAnimations.GetAnimCoef())));
        if (_selectionFader.IsFadedOut() && _scaleTimer <= 0f)
            _refreshAnims = false;
    }

    protected override void OnDisable()
    {
        // No more frames will finish the animations, so the button is reset here. The scale needs
        // it only if the timer was still running.
        if (Icon is not null)
        {
            if (_scaleTimer > 0f)
                SetButtonScale(1f);
            SetButtonImageDarkColor(0f);
        }
        _scaleTimer = 0f;
        if (_selectionFader != null)
            _selectionFader.ForceFadeOut();
        // Stay hidden when the icon reappears, until it is selected again.
        SceneObject.SetActive(false);
    }

    protected override void OnDestroy()
    {
        _daridIcon = null;
        _imageList = [];
    }

    private void ShowGlow(float scale)
    {
        if (_selectionGlow == null)
            return;
        _selectionGlow.SceneObject.SetActive(scale > 0f);
        if (scale > 0f)
            _selectionGlow.LocalScale = new Vector3(scale, scale, scale);
    }
}
