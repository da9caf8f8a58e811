/*
 * Animates one carousel entry between its focused and its unfocused look. Focus and UnFocus go
 * through Show, which sets the target scale and restarts the timer. OnFrame then moves the scale
 * to the target and derives the offsets of image and shade from it, so that the two spread apart
 * as the entry grows. The carousel assigns CarouselIndex and reads Focussed to decide whether a
 * click opens the entry or only focuses it.
 */
using Zorvik.Network;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>An image of the carousel. Moves forward when it has the focus.</summary>
public sealed class MainMenuCarouselButton : Component
{
    private const float _maxSize = 1f;
    private const float _minSize = 0.95f;

    private static readonly Vector2 imagePosOffset = new(-10f, 10f);
    private static readonly Vector2 shadePosOffset = new(10f, -10f);

    [Authored]
    internal Image _image = null!;

    [Authored]
    internal Image _shade = null!;

    [Authored]
    internal Sprite? _menuBackground;

    [Authored]
    internal SceneObject? _focusedGroup;

    /// <summary>Whether the page requires a connection to the services.</summary>
    [Authored]
    internal bool _requiresGameSparks;

    [Authored]
    internal string _info = "";

    [Authored]
    internal MainMenuPanel? _previewPanel;

    [Authored]
    internal EngineEvent _openAction = new();

    private Button? _button;
    /// <summary>
    /// Progress of the animation from 0 to 1. At 1 it is idle and OnFrame returns at once.
    /// </summary>
    private float _t = 1f;
    private float _scale = 1f;
    private float _sizeTarget = 1f;

    /// <summary>
    /// Looked up on first use, so that it also works for callers that come before OnWake.
    /// </summary>
    public Button Button => _button ??= GetComponent<Button>()!;
    public Sprite? SpriteBackground => _menuBackground;
    public MainMenuPanel? PreviewPanel => _previewPanel.Alive;
    public EngineEvent OpenAction => _openAction;

    /// <summary>The title.</summary>
    public string Info
    {
        get => _info;
        set => _info = value;
    }

    public int CarouselIndex { get; set; } = -1;
    public bool Focussed { get; private set; }
    public bool IsInteractable => Button.Interactable;

    public void Focus()
    {
        // A disabled entry keeps its unfocused look and Focussed stays false, even if the carousel
        // has moved to it.
        if (IsInteractable)
            Show(isFocused: true);
    }

    public void UnFocus() => Show(isFocused: false);

    public void HidePreview() => PreviewPanel?.Hide();

    protected override void OnWake()
    {
        // Starts from the scale set in the scene, so the first animation doesn't jump.
        _scale = _image.Transform.LocalScale.X;
        UnFocus();
        HidePreview();
        // A missing manager counts as not connected, since null doesn't match the pattern.
        if (_requiresGameSparks && GSManager.TryGetInstance is not { IsConnected: true })
            Button.Interactable = false;
    }

    protected override void OnFrame()
    {
        if (_t >= 1f)
            return;
        _t = Maths.Clamp01(_t + Clock.FrameTime);
        // Covers the share _t of the remaining gap, so the steps take a growing part of it. In the
        // last frame _t is 1 and the scale lands on the target.
        _scale += (_sizeTarget - _scale) * _t;
        _image.Transform.LocalScale = _shade.Transform.LocalScale = Vector3.One * _scale;
        // Maps the scale to 0 at the smallest and 1 at the largest size. A scale of 0.975 gives
        // 0.5, which puts the image at (-5, 5) and the shade at (5, -5).
        float share = (_scale - _minSize) / (_maxSize - _minSize);
        _image.UiRect.AnchoredPosition = imagePosOffset * share;
        _shade.UiRect.AnchoredPosition = shadePosOffset * share;
    }

    private void Show(bool isFocused)
    {
        Focussed = isFocused;
        _shade.Enabled = isFocused;
        _sizeTarget = isFocused ? _maxSize : _minSize;
        _t = 0f;
        if (_focusedGroup != null)
            _focusedGroup.SetActive(isFocused);
    }
}
