namespace Zorvik.Savegame;

/// <summary>Shows an icon while the game saves, and for a moment afterwards.</summary>
public sealed class SavegameIcon : Component
{
    public enum IconState
    {
        Shown = 0,
        Hidden = 1,
        WaitingToHide = 2,
    }

    [Authored]
    internal Image _icon = null!;

    /// <summary>How long the icon stays after the last save, in seconds.</summary>
    [Authored]
    internal float _timeBeforeDisable = 0.5f;

    // Alpha per second.
    [Authored]
    internal float _speedToAppear = 2f;

    [Authored]
    internal float _speedToDisappear = 1f;

    private float _curAlpha;
    private IconState _requiredState = IconState.Hidden;
    private float _curTimeBeforeDisable;
    private int _nbSaveActive;

    public void OnSaveBegin()
    {
        _requiredState = IconState.Shown;
        _nbSaveActive++;
    }

    /// <summary>Called when a save has ended. If the save began before the icon was enabled, the number of active saves may already be 0.</summary>
    public void OnSaveEnd() => _nbSaveActive = Math.Max(0, _nbSaveActive - 1);

    protected override void OnEnable()
    {
        _nbSaveActive = 0;
        Savegame.OnSaveBegin += OnSaveBegin;
        Savegame.OnSaveEnd += OnSaveEnd;
    }

    protected override void OnDisable()
    {
        Savegame.OnSaveBegin -= OnSaveBegin;
        Savegame.OnSaveEnd -= OnSaveEnd;
    }

    protected override void OnFirstFrame()
    {
        if (_icon != null)
            _icon.Enabled = false;
    }

    protected override void OnFrame()
    {
        if (_icon == null)
            return;
        if (_requiredState == IconState.Shown)
        {
            if (!_icon.Enabled)
                ActivateIcon();
            if (_nbSaveActive == 0)
                InactivateIcon();
        }
        if (_requiredState == IconState.WaitingToHide)
        {
            _curTimeBeforeDisable -= Clock.UnscaledFrameTime;
            if (_curTimeBeforeDisable <= 0f)
                _requiredState = IconState.Hidden;
        }
        if (_icon.Enabled)
            Fade();
    }

    private void ActivateIcon()
    {
        _icon.Enabled = true;
        _curAlpha = 0f;
    }

    private void InactivateIcon()
    {
        _requiredState = IconState.WaitingToHide;
        _curTimeBeforeDisable = _timeBeforeDisable;
    }

    private void Fade()
    {
        bool isHidden = _requiredState == IconState.Hidden;
        float speed = isHidden ? _speedToDisappear : _speedToAppear;
        _curAlpha = Maths.MoveTowards(_curAlpha, isHidden ? 0f : 1f, speed * Clock.UnscaledFrameTime);
        _icon.SetAlpha(_curAlpha);
        if (_curAlpha <= 0f)
            _icon.Enabled = false;
    }
}
