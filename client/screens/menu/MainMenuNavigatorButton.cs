using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Opens a page of the main menu. The button is larger while the page is open.</summary>
public sealed partial class MainMenuNavigatorButton : Component
{
    [Authored]
    internal Button _button = null!;

    /// <summary>Active while the page is open.</summary>
    [Authored]
    internal UiRect _HighlightedAppearance = null!;

    [Authored]
    internal MainMenuPanel? _previewPanel;

    /// <summary>Invoked when the button is pressed while its page is already open.</summary>
    [Authored]
    internal EngineEvent _openAction = new();

    [Authored]
    internal MainMenuPage _page = MainMenuPage.Undefined;

    private MainMenuNavigator _navigator = null!;
    private bool _focused;
    private bool _transition;

    /// <summary>Progress of the size transition, from 0 to 1.</summary>
    private float _t = 1f;
    private float _scale = 1f;
    private float _sizeTarget = 1f;
    private Listeners<Action<MainMenuNavigatorButton>> _transitionEndEvent;

    /// <summary>Raised when the button has reached its new size.</summary>
    public event Action<MainMenuNavigatorButton> TransitionEndEvent
    {
        add => _transitionEndEvent.Add(value);
        remove => _transitionEndEvent.Remove(value);
    }

    public MainMenuPage Page => _page;
    public Button? Button => _button.Alive;
    public bool Focused => _focused;
    public EngineEvent OpenAction => _openAction;
    public MainMenuPanel? PreviewPanel => _previewPanel.Alive;
    public bool IsInteractable => Button?.Interactable ?? false;

    private float Normal => _navigator.ButtonNormalSize.X;
    private float Expanded => _navigator.ButtonExpandSize.X;

    public void Initialize(MainMenuNavigator navigator)
    {
        _navigator = navigator;
        _button = GetComponent<Button>()!;
        _scale = Normal;
        Transform.LocalScale = new Vector3(_scale, _scale, _scale);
        _buttonImage = (Image)_button.TargetGraphic!;
        UnFocus();
        HidePreview();
    }

    public void Focus()
    {
        if (!IsInteractable)
            return;
        _sizeTarget = Expanded;
        _focused = true;
        _t = (Transform.LocalScale.X - Normal) / (Expanded - Normal);
        _HighlightedAppearance.SceneObject.SetActive(true);
        ColorText();
        Transform.SetAsLastSibling();
    }

    public void UnFocus()
    {
        _sizeTarget = Normal;
        _focused = false;
        _t = (Expanded - Transform.LocalScale.X) / (Expanded - Normal);
        _HighlightedAppearance.SceneObject.SetActive(false);
        ColorText();
        Transform.SetAsFirstSibling();
    }

    public void HidePreview() => PreviewPanel?.Hide();

    /// <summary>Prevents the player from opening the page. It can still be opened by code.</summary>
    public void Lock() => _button.Interactable = false;

    public void Unlock() => _button.Interactable = true;

    /// <summary>Scales the button smoothly to its new size.</summary>
    protected override void OnFrame()
    {
        if (_t < 1f)
        {
            _transition = true;
            _t = Maths.Clamp01(_t + Clock.FrameTime);
            _scale = Maths.Lerp(_scale, _sizeTarget, _t);
            Transform.LocalScale = new Vector3(_scale, _scale, _scale);
        }
        else if (_transition)
        {
            _transition = false;
            _transitionEndEvent.Alive?.Invoke(this);
        }
    }
}
