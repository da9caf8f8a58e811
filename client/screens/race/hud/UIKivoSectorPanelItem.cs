namespace Zorvik.Kivo.Race.UI;

/// <summary>One sector: the player's time beside his rival's, or beside his own best.</summary>
public sealed class UIKivoSectorPanelItem : Component
{
    private const float None = -1f, MostShown = 99f, NoTime = 1000f;
    private const float ExpectedAlpha = 0.45f;
    private const string _defaultChrono = "-";

    /// <summary>Seconds.</summary>
    private const float FlashTime = 0.6f;

    /// <summary>The time below can still be read.</summary>
    private const float MostFlash = 0.7f;

    [Authored] internal Image _playerBackground = null!;

    /// <summary>Shines over the sector when it is driven.</summary>
    [Authored(Optional = true)] internal Image? _flashAnim;
    [Authored] internal Label _playerChronoText = null!, _rivalChronoText = null!;
    [Authored] internal Color _backgroundDefaultColor = new(0.78f, 0.78f, 0.78f), _goodColor = new(0f, 0.65f, 0f), _badColor = Color.White;
    [Authored] internal Color _defaultTextColor = Color.White, _goodTextColor = Color.White, _badTextColor = Color.White;

    private readonly char[] _buffer = [.. "000:00"];
    private float _playerStartTime = None, _rivalStartTime = None, _flash;
    private bool _flashOnce = true;

    public bool IsPlayerChronoLocked { get; private set; } = true;
    public bool IsRivalChronoLocked { get; private set; } = true;
    public float PlayerChrono { get; private set; } = None;
    public float RivalChrono { get; private set; } = None;
    public bool HasRivalChrono => RivalChrono > None;

    public void Init()
    {
        (_playerStartTime, _rivalStartTime, PlayerChrono, RivalChrono) = (None, None, None, None);
        (IsPlayerChronoLocked, IsRivalChronoLocked, _flashOnce) = (true, true, true);
        (_playerChronoText.Color, _rivalChronoText.Color) = (_defaultTextColor, _defaultTextColor);
        SetDefaultBackgroundColor();
        Show(_playerChronoText, None);
        Show(_rivalChronoText, None);
    }

    public void SetDefaultBackgroundColor() => _playerBackground.Color = _backgroundDefaultColor;

    public void StartPlayerChrono(float startTime)
    {
        (_playerStartTime, IsPlayerChronoLocked, _playerChronoText.Color) = (startTime, false, _defaultTextColor);
        _flashOnce = true;
        SetDefaultBackgroundColor();
    }

    /// <param name="isBest">The player's own best, which nobody has driven yet: until then it is faint.</param>
    public void StartRivalChrono(float startTime, bool isBest = false) => (_rivalStartTime, IsRivalChronoLocked, _rivalChronoText.Color) =
        (startTime, false, isBest ? _defaultTextColor.WithAlpha(_defaultTextColor.A * ExpectedAlpha) : _defaultTextColor);

    /// <summary>The sector is driven.</summary>
    /// <param name="againstBest">The other column shows the player's own best.</param>
    public void SetPlayerTime(float time, bool againstBest)
    {
        (PlayerChrono, IsPlayerChronoLocked) = (time, true);
        if (againstBest) SetBestChronoColors();
        else if (IsRivalChronoLocked && _rivalStartTime != None) SetChronoColors();
        Show(_playerChronoText, time);
    }

    /// <inheritdoc cref="SetPlayerTime"/>
    public void SetRivalTime(float time, bool againstBest)
    {
        (RivalChrono, IsRivalChronoLocked) = (time, true);
        if (againstBest) _rivalChronoText.Color = _defaultTextColor;
        if (!againstBest && IsPlayerChronoLocked && _playerStartTime != None) SetChronoColors();
        Show(_rivalChronoText, time);
    }

    public void UpdateSectorPanelItem(float raceTime, bool refresh)
    {
        if (!IsPlayerChronoLocked) PlayerChrono = raceTime - _playerStartTime;
        if (!IsRivalChronoLocked) RivalChrono = raceTime - _rivalStartTime;
        if (!refresh) return;
        if (!IsPlayerChronoLocked) Show(_playerChronoText, PlayerChrono);
        if (!IsRivalChronoLocked) Show(_rivalChronoText, RivalChrono);
    }

    protected override void OnFrame()
    {
        if (_flash <= 0f || GameManager.TryGetInstance?.IsPaused() == true) return;
        _flash -= Clock.FrameTime;
        _flashAnim!.SetAlpha(Maths.Clamp01(_flash / FlashTime) * MostFlash);
    }

    /// <summary>Beside the player's own best. The same time again is good.</summary>
    private void SetBestChronoColors() => Judge(PlayerChrono <= RivalChrono || !HasRivalChrono, isRivalJudged: false);

    /// <summary>Beside the rival. The same time says nothing.</summary>
    private void SetChronoColors()
    {
        if (PlayerChrono != RivalChrono) Judge(PlayerChrono < RivalChrono, isRivalJudged: true);
    }

    private void Judge(bool isFaster, bool isRivalJudged)
    {
        if (_flashOnce && _flashAnim != null) _flash = FlashTime;
        _flashOnce = false;
        (_playerBackground.Color, _playerChronoText.Color) = isFaster ? (_goodColor, _goodTextColor) : (_badColor, _badTextColor);
        if (isRivalJudged) _rivalChronoText.Color = isFaster ? _badColor : _badTextColor;
    }

    private void Show(Label label, float seconds)
    {
        if (!(seconds is > 0f and < NoTime)) label.SetText(_defaultChrono.AsSpan());
        else if (seconds >= MostShown) label.SetText("99".AsSpan());
        else
        {
            TimeSpan time = StringFormattingTools.ToTime(seconds);
            NoAllocStringHelper.FormatPartialTimeCounter(_buffer, time, time.TotalSeconds < 10.0 ? 1 : 2);
            label.SetText(_buffer);
        }
    }
}
