/*
 * Fills the labels for time, rank, lap and player name, and hides the speedometer for the internal
 * camera. OnFirstFrame builds the time buffer and calls Init if there is a racer; Init prepares
 * counts, tags and visibility in _Init, at once or when the racers have been generated.
 * UpdateValues then rewrites the time on each call, but rank and lap only when they change. It
 * relies on the buffer, its three indexes and the cached strings made by those earlier steps.
 */
using System.Text;
using Zorvik.Kivo.Race.UI;

namespace Zorvik.UI.RaceHUD;

/// <summary>The HUD of time attacks, derbies and developers' test races: time, position and lap.</summary>
public sealed class UITimeAttackHud : ISpecializedHud
{
    /// <summary>Tags between which all digits of a label have the same width.</summary>
    private struct MonospaceStrings
    {
        public string _positionLabelBegin;
        public string _lapLabelBegin;
        public string _end;
    }

    [Authored]
    internal Label? _lapTimeLabel;

    [Authored]
    internal Label? _positionLabel;

    [Authored]
    internal Label? _lapLabel;

    [Authored]
    internal SceneObject? _lapCaption;

    /// <summary>Hidden in the cockpit view, which has its own display.</summary>
    [Authored]
    internal UIKivoSpeedometer? _speedometer;

    /// <summary>Width of a digit as a fraction of the font size.</summary>
    [Authored]
    internal float _digitWidth = MonospaceHelper.MONO_SPACE_RATIO;

    /// <summary>The player's name, shown in local multiplayer.</summary>
    [Authored]
    internal Label? _playerName;

    private readonly StringBuilder _stringBuilder = new();
    private MonospaceStrings _monospaceStrings;
    /// <summary>
    /// Holds the time with its tags. Only the digits at the three indexes below are meant to
    /// change, so the buffer and the indexes must be built together in InitString.
    /// </summary>
    private char[] _time = [];
    private int _minutesIndex;
    private int _secondsIndex;
    private int _hundredthsIndex;
    private int _nbLaps;
    /// <summary>
    /// In this field and the next, -1 means that nothing has been written since the last _Init.
    /// </summary>
    private int _lastRank = -1;
    private int _lastLap = -1;
    private string _nbLapStringCache = "";
    private string _nbCarStringCache = "";

    public override void Init(Racer racer)
    {
        base.Init(racer);
        // The text for the position contains the number of racers, so _Init waits until they
        // exist. Without a race mode there is nothing to wait for.
        if (RaceMode is not { } race || race.AreRacersGenerated)
            _Init();
        else
            race.RacersGeneratedEvent += OnRacersGenerated;
    }

    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        // The camera event only reports changes, so the current camera is applied here when the
        // HUD is enabled.
        if (enable && CameraManager.MainFrameCurrentCamera is { } camera)
            OnCameraChange(camera);
    }

    public override void UpdateValues()
    {
        base.UpdateValues();
        if (_lapTimeLabel is not null)
        {
            NoAllocStringHelper.FormatTimeCounter(_time, GetLapTime(), _minutesIndex, _secondsIndex, _hundredthsIndex);
            _lapTimeLabel.SetText(_time);
        }
        int rank = GetRank();
        if (_positionLabel is not null && rank != _lastRank)
        {
            _lastRank = rank;
            Write(_positionLabel, _monospaceStrings._positionLabelBegin, rank, _nbCarStringCache);
        }
        int lap = GetCurrentLap();
        // With a single lap the label is hidden by _Init and needs no text.
        if (_lapLabel is not null && _nbLaps > 1 && lap != _lastLap)
        {
            _lastLap = lap;
            Write(_lapLabel, _monospaceStrings._lapLabelBegin, lap, _nbLapStringCache);
        }
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        InitString();
        if (Racer is { } racer)
            Init(racer);
        if (CameraManager.TryGetInstance is { } cameras)
            cameras.MainCameraChanged += OnCameraChange;
    }

    protected override void OnDestroy()
    {
        if (RaceMode != null)
            RaceMode.RacersGeneratedEvent -= OnRacersGenerated;
        if (CameraManager.TryGetInstance is { } cameras)
            cameras.MainCameraChanged -= OnCameraChange;
        _lapTimeLabel = null;
        _positionLabel = null;
        _lapLabel = null;
        _lapCaption = null;
        base.OnDestroy();
    }

    private void OnCameraChange(Camera camera)
    {
        // The view is recognised by a part of the camera's name, with exact case. Renaming the
        // camera would leave the speedometer visible.
        if (camera.Name.Contains(UIKivoHUD.InternalCamera, StringComparison.Ordinal))
            _speedometer?.Hide();
        else
            _speedometer?.Show();
    }

    private void OnRacersGenerated()
    {
        // Unsubscribes first, so that _Init runs once for this subscription. RaceMode can't be
        // null at the time of subscribing, because Init checks it.
        RaceMode!.RacersGeneratedEvent -= OnRacersGenerated;
        _Init();
    }

    private void _Init()
    {
        // Forces both labels to be written again, since the totals behind the slash may have
        // changed while rank and lap stayed the same.
        _lastRank = -1;
        _lastLap = -1;
        if (RaceMode is { } race)
        {
            _nbLaps = GetNbLaps();
            _nbCarStringCache = $"/{race.RacersCount}";
            _nbLapStringCache = $"/{_nbLaps}";
        }
        if (_lapLabel is not null && _lapCaption is not null)
        {
            bool hasLaps = RaceMode is not null && _nbLaps > 1;
            _lapLabel.SceneObject.SetActive(hasLaps);
            _lapCaption.SetActive(hasLaps);
            if (!hasLaps && _lapTimeLabel is not null)
                CenterInHeight(_lapTimeLabel.UiRect);
        }
        if (_playerName is not null)
        {
            bool isShared = RaceMode is { IsLocalMultiplayer: true };
            _playerName.SceneObject.SetActive(isShared);
            if (isShared)
                _playerName.Text = Label.WithoutTags(Racer?.Actor?.Nickname ?? "");
        }
        InitMonospaceStrings();
    }

    /// <summary>Centres the label vertically, because there is nothing above it.</summary>
    private static void CenterInHeight(UiRect label)
    {
        // Both anchors get the same X, so the label is tied to a single point at half height. The
        // offset makes up for the pivot: with a pivot at the top (1) and a height of 40, Y becomes
        // 20 and the label's middle lies on the anchor.
        float x = label.AnchorMin.X;
        label.Set(
            new Vector2(x, 0.5f),
            new Vector2(x, 0.5f),
            label.AnchoredPosition with
            {
                Y = (label.Pivot.Y - 0.5f) * label.Size.Y,
            },
            label.SizeDelta
        );
    }

    /// <summary>Creates "00:00:00" with tags around each pair of digits.</summary>
    private void InitString()
    {
        string begin = GetMonospaceTag(_lapTimeLabel);
        string end = MonospaceHelper.End();
        string pair = $"{begin}00{end}";
        _time = $"{pair}:{pair}:{pair}".ToCharArray();
        // Each index points to the first digit of a pair. With a begin tag of 5 characters and an
        // end tag of 4, a pair has 11, and the indexes are 5, 17 and 29; the 1 added each time is
        // the colon.
        _minutesIndex = begin.Length;
        _secondsIndex = _minutesIndex + pair.Length + 1;
        _hundredthsIndex = _secondsIndex + pair.Length + 1;
    }

    private void InitMonospaceStrings() =>
        _monospaceStrings = new MonospaceStrings
        {
            _positionLabelBegin = GetMonospaceTag(_positionLabel),
            _lapLabelBegin = GetMonospaceTag(_lapLabel),
            _end = MonospaceHelper.End(),
        };

    /// <summary>
    /// With the default _digitWidth the ratio cancels out and Begin gets the plain font size;
    /// double the width passes double the value. A missing label gives an empty tag.
    /// </summary>
    private string GetMonospaceTag(Label? label) =>
        label is null ? "" : MonospaceHelper.Begin(label.FontSize * _digitWidth / MonospaceHelper.MONO_SPACE_RATIO);

    private int GetNbLaps() => RaceMode?.RaceModeSettings?.LapCount ?? 1;

    /// <summary>
    /// Laps are counted from 0 and shown from 1. The limit keeps a race of 3 laps from showing lap
    /// 4 once CurrentLap reaches 3.
    /// </summary>
    private int GetCurrentLap() => Racer?.Progression is { } progression ? Math.Min(progression.CurrentLap + 1, _nbLaps) : 0;

    private int GetRank() => Racer?.Actor?.RaceRanking ?? 1;

    /// <summary>
    /// Rank 2 of 8 becomes 2/8 between the tags. The builder is shared by both labels and must be
    /// emptied afterwards, or the next text would be appended to this one.
    /// </summary>
    private void Write(Label label, string begin, int number, string count)
    {
        label.Text = _stringBuilder.Append(begin).Append(number).Append(count).Append(_monospaceStrings._end).ToString();
        _stringBuilder.Clear();
    }
}
