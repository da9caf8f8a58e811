using Zorvik.Inputs;

namespace Zorvik.Kivo.Race.UI;

/// <summary>A message that slides in, stays for a while and slides out.</summary>
public sealed class HUDMessageItem : Component
{
    private const float SlideTime = 0.25f;

    /// <summary>Placeholder for the key that puts the car back on the track.</summary>
    private const string ResetKey = "%%reset%%";

    [Authored]
    internal Image _icon = null!;

    [Authored]
    internal Image _iconBackground = null!;

    [Authored]
    internal Image _textBackground = null!;

    [Authored]
    internal Label _message = null!;

    [Authored]
    internal UiRect _sliding = null!;

    [Authored]
    internal CanvasGroup _group = null!;

    /// <summary>How far the message slides in from the left.</summary>
    [Authored]
    internal float _slideDistance = 260f;

    private Listeners<Action<HUDMessageItem>> _destroyEventHandler;
    private float _timeToLive;
    private float _slide;
    private bool _lock;

    /// <summary>Raised when the message starts to slide out. Another message of the same type can be shown then.</summary>
    public event Action<HUDMessageItem> DestroyEventHandler
    {
        add => _destroyEventHandler.Add(value);
        remove => _destroyEventHandler.Remove(value);
    }

    public HUDMessageType MessageType { get; private set; } = HUDMessageType.Contact;

    /// <param name="timeToLive">In seconds.</param>
    public void SetMessage(HUDMessageConfig config, float timeToLive)
    {
        MessageType = config.Type;
        _message.Text = config.Text.Text.Replace(ResetKey, ControlNames.GetName(InputActionType.BackOnTrack, ControlBindings.ActiveSlot));
        _icon.Sprite = config.Icon;
        _icon.SceneObject.SetActive(config.Icon is not null);
        _iconBackground.Color = config.IconBGColor;
        _textBackground.Color = config.TextBGColor;
        SetTimeToLive(timeToLive);
        Slide();
    }

    public void SetTimeToLive(float timeToLive) => _timeToLive = timeToLive;

    /// <summary>Keeps the message until SlideOut is called.</summary>
    public void Lock() => _lock = true;

    public void SlideOut()
    {
        if (_timeToLive < 0f)
            return;
        _lock = false;
        _timeToLive = -1f;
        _destroyEventHandler.Alive?.Invoke(this);
    }

    protected override void OnFrame()
    {
        if (GameManager.TryGetInstance?.IsPaused() == true)
            return;
        bool isGoing = _timeToLive < 0f;
        _slide = Maths.MoveTowards(_slide, isGoing ? 0f : 1f, Clock.FrameTime / SlideTime);
        Slide();
        if (isGoing)
        {
            if (_slide == 0f)
                Destroy(SceneObject);
        }
        else if (!_lock && (_timeToLive -= Clock.FrameTime) <= 0f)
        {
            _timeToLive = 0f;
            SlideOut();
        }
    }

    private void Slide()
    {
        _group.Alpha = _slide;
        _sliding.AnchoredPosition = _sliding.AnchoredPosition with { X = (1f - _slide) * -_slideDistance };
    }
}
