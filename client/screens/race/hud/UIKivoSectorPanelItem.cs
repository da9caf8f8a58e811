/*
 * Times one sector in two columns, the player's and a comparison time, and colours the result.
 * Starting a column stores the race time and unlocks it, UpdateSectorPanelItem then derives the
 * elapsed time, and setting a final time locks the column again. Against a rival, the column that
 * locks second triggers the comparison; against the player's own best, the player's column does.
 * The first comparison starts a flash that OnFrame fades out. Init puts both columns back to a
 * dash.
 */
namespace Zorvik.Kivo.Race.UI;

/// <summary>A sector with the player's time beside the rival's or the player's own best.</summary>
public sealed class UIKivoSectorPanelItem : Component
{
    /// <summary>
    /// Marks a start time or an elapsed time that isn't set. Zero can't serve, because it is a
    /// valid start time.
    /// </summary>
    private const float None = -1f;
    private const float MaxShownGap = 99f;
    private const float NoTime = 1000f;
    private const float ExpectedAlpha = 0.45f;
    private const string _defaultChrono = "-";
    private const string _threeDigitChrono = "000:00";

    /// <summary>In seconds.</summary>
    private const float FlashTime = 0.6f;

    /// <summary>Low enough to read the time below the flash.</summary>
    private const float MaxFlashAlpha = 0.7f;

    [Authored]
    internal Image _playerBackground = null!;

    /// <summary>Flashes when the times of the completed sector are compared.</summary>
    [Authored]
    internal Image? _flashAnim;

    [Authored]
    internal Label _playerChronoText = null!;

    [Authored]
    internal Label _rivalChronoText = null!;

    [Authored]
    internal Color _backgroundDefaultColor = new(0.78f, 0.78f, 0.78f);

    [Authored]
    internal Color _goodColor = new(0f, 0.65f, 0f);

    [Authored]
    internal Color _badColor = Color.White;

    [Authored]
    internal Color _defaultTextColor = Color.White;

    [Authored]
    internal Color _goodTextColor = Color.White;

    [Authored]
    internal Color _badTextColor = Color.White;

    private readonly char[] _buffer = [.. _threeDigitChrono];
    private float _playerStartTime = None;
    private float _rivalStartTime = None;
    private float _playerChrono = None;
    private float _rivalChrono = None;
    private float _flash;
    /// <summary>
    /// A locked column ignores the race time, so its final time stays as it was set.
    /// </summary>
    private bool _playerChronoLocked = true;
    private bool _rivalChronoLocked = true;
    /// <summary>
    /// Armed by Init and by each start of the player's timer, and cleared by the first comparison.
    /// A time that is replaced later can therefore change the colours without a second flash.
    /// </summary>
    private bool flashOnce = true;

    public bool IsPlayerChronoLocked => _playerChronoLocked;
    public bool IsRivalChronoLocked => _rivalChronoLocked;
    public float PlayerChrono => _playerChrono;
    public float RivalChrono => _rivalChrono;
    public bool HasRivalChrono => _rivalChrono > None;

    public void Init()
    {
        _playerStartTime = None;
        _rivalStartTime = None;
        _playerChrono = None;
        _rivalChrono = None;
        _playerChronoLocked = true;
        _rivalChronoLocked = true;
        flashOnce = true;
        _playerChronoText.Color = _defaultTextColor;
        _rivalChronoText.Color = _defaultTextColor;
        SetDefaultBackgroundColor();
        UpdatePlayerDisplay();
        UpdateRivalDisplay();
    }

    public void SetDefaultBackgroundColor() => _playerBackground.Color = _backgroundDefaultColor;

    public void StartPlayerChrono(float startTime)
    {
        // Elapsed time is race time minus this value: a start at 31.2 s and a race time of 40.0 s
        // give 8.8 s.
        _playerStartTime = startTime;
        _playerChronoLocked = false;
        _playerChronoText.Color = _defaultTextColor;
        flashOnce = true;
        SetDefaultBackgroundColor();
    }

    /// <param name="isBest">Whether the column shows the player's own best times. The running time is then semi-transparent.</param>
    public void StartRivalChrono(float startTime, bool isBest = false)
    {
        // May be negative if the rival set off before the race time began: a start of -2 and a
        // race time of 5 give 7 s.
        _rivalStartTime = startTime;
        _rivalChronoLocked = false;
        _rivalChronoText.Color = isBest ? _defaultTextColor.WithAlpha(_defaultTextColor.A * ExpectedAlpha) : _defaultTextColor;
    }

    /// <summary>Stops the timer, because the rival won't complete the sector.</summary>
    public void StopRivalChrono()
    {
        // A completed time is already locked and must stay visible, so only a running timer is
        // cleared.
        if (_rivalChronoLocked)
            return;
        // Without a start time, the player's later lock finds no rival to compare with and leaves
        // the colours alone.
        _rivalStartTime = None;
        _rivalChrono = None;
        _rivalChronoLocked = true;
        UpdateRivalDisplay();
    }

    /// <summary>Sets a driver's time when the sector is completed.</summary>
    /// <param name="useRivalToDisplayBestSectors">Whether the rival's column shows the player's own best times.</param>
    public void SetPlayerTime(float time, bool useRivalToDisplayBestSectors)
    {
        // The time must be stored before locking, because the lock compares the two stored times
        // at once.
        _playerChrono = time;
        LockPlayerChrono(useRivalToDisplayBestSectors);
        UpdatePlayerDisplay();
    }

    /// <inheritdoc cref="SetPlayerTime"/>
    public void SetRivalTime(float time, bool useRivalToDisplayBestSectors)
    {
        _rivalChrono = time;
        LockRivalChrono(useRivalToDisplayBestSectors);
        UpdateRivalDisplay();
    }

    public void UpdateSectorPanelItem(float raceTime, bool refresh)
    {
        // Running times advance on each call, while their labels are rewritten only on a refresh.
        if (!_playerChronoLocked)
            _playerChrono = raceTime - _playerStartTime;
        if (!_rivalChronoLocked)
            _rivalChrono = raceTime - _rivalStartTime;
        if (!refresh)
            return;
        if (!_playerChronoLocked)
            UpdatePlayerDisplay();
        if (!_rivalChronoLocked)
            UpdateRivalDisplay();
    }

    protected override void OnFrame()
    {
        if (_flash <= 0f || GameManager.TryGetInstance?.IsPaused() == true)
            return;
        _flash -= Clock.FrameTime;
        // With 0.3 s of 0.6 s left, the alpha is 0.5 * 0.7 = 0.35. The clamp makes the last step
        // end at zero when the time left drops below it.
        _flashAnim!.SetAlpha(Maths.Clamp01(_flash / FlashTime) * MaxFlashAlpha);
    }

    /// <summary>
    /// In best-time mode the comparison happens here, so the best time has to be set before the
    /// player's. Against a rival, it waits until the other column is locked too. As Init also
    /// leaves columns locked, the start time tells a completed column from one that never ran.
    /// </summary>
    private void LockPlayerChrono(bool useRivalToDisplayBestSectors)
    {
        _playerChronoLocked = true;
        if (useRivalToDisplayBestSectors)
            SetBestChronoColors();
        else if (_rivalChronoLocked && _rivalStartTime != None)
            SetChronoColors();
    }

    private void LockRivalChrono(bool useRivalToDisplayBestSectors)
    {
        _rivalChronoLocked = true;
        if (useRivalToDisplayBestSectors)
            _rivalChronoText.Color = _defaultTextColor;
        else if (_playerChronoLocked && _playerStartTime != None)
            SetChronoColors();
    }

    /// <summary>Colours the player's time by comparing it with their own best. Equal times count as better.</summary>
    private void SetBestChronoColors() => ShowComparison(_playerChrono <= _rivalChrono || !HasRivalChrono, isRivalJudged: false);

    /// <summary>Colours the times by comparing the player's time with the rival's. Equal times change nothing.</summary>
    private void SetChronoColors()
    {
        if (_playerChrono != _rivalChrono)
            ShowComparison(_playerChrono < _rivalChrono, isRivalJudged: true);
    }

    private void ShowComparison(bool isFaster, bool isRivalJudged)
    {
        // Without a flash image the countdown stays at zero, which keeps OnFrame from touching the
        // missing image.
        if (flashOnce && _flashAnim != null)
            _flash = FlashTime;
        flashOnce = false;
        _playerBackground.Color = isFaster ? _goodColor : _badColor;
        _playerChronoText.Color = isFaster ? _goodTextColor : _badTextColor;
        if (isRivalJudged)
            _rivalChronoText.Color = isFaster ? _badColor : _badTextColor;
    }

    private void UpdatePlayerDisplay() => UpdateDisplay(_playerChronoText, _playerChrono);

    private void UpdateRivalDisplay() => UpdateDisplay(_rivalChronoText, _rivalChrono);

    private void UpdateDisplay(Label label, float seconds)
    {
        // Zero, negative values, NaN and anything from 1000 s up show the dash. From 99 s to just
        // below 1000 s the label stays at 99, so 98.5 s is still formatted but 120 s is not.
        if (!(seconds is > 0f and < NoTime))
            label.SetText(_defaultChrono.AsSpan());
        else if (seconds >= MaxShownGap)
            label.SetText("99".AsSpan());
        else
        {
            TimeSpan time = StringFormattingTools.ToTime(seconds);
            // The last argument is chosen from the converted time, the same value that is
            // formatted.
            NoAllocStringHelper.FormatPartialTimeCounter(_buffer, time, time.TotalSeconds < 10.0 ? 1 : 2);
            label.SetText(_buffer);
        }
    }
}
