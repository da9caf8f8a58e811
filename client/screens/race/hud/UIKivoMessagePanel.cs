/*
 * Plays a short message into view when the player or the active rival sets a faster lap, and plays
 * it back out after two seconds. Init supplies the race mode by which HandleCheckpointPassed
 * filters laps, and until then laps are ignored. A lap that passes the filter fills the three
 * labels and starts a countdown, which OnFrame runs down.
 */
using Zorvik.UI;
using static RacerProgression;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Announces a new fastest lap of the player or the rival.</summary>
public sealed class UIKivoMessagePanel : Component, IRacerViewUI
{
    /// <summary>In seconds.</summary>
    private const float ReadingTime = 2f;

    [Authored]
    internal Label _nameText = null!;

    [Authored]
    internal Label _teamText = null!;

    [Authored]
    internal Label _chronoText = null!;

    [Authored]
    internal RectTranslator _translator = null!;

    private IKivoRaceMode? _raceMode;
    private RacerView? _racerView;
    /// <summary>
    /// Shared by both drivers: after a player's lap of 80.0 s, a rival's 80.5 s is ignored and 79.9
    /// s is shown. The maximum value lets the first lap through.
    /// </summary>
    private float _bestLapChrono = float.MaxValue;
    private float _timeLeft;

    public void Init(RacerView racerView)
    {
        _racerView = racerView;
        _raceMode = racerView.Racer?.RaceMode as IKivoRaceMode;
    }

    public void Reset()
    {
        _bestLapChrono = float.MaxValue;
        _timeLeft = 0f;
        _translator.PlayBack();
    }

    public void SetName(string name) => _nameText.Text = Label.WithoutTags(name);

    public void SetTeam(string team) => _teamText.Text = team;

    public void SetChrono(string chrono) => _chronoText.Text = chrono;

    public void ShowMessage()
    {
        _translator.Play();
        _timeLeft = ReadingTime;
    }

    public void HandleCheckpointPassed(LapData data)
    {
        if (_racerView is null || !data.IsBestLap || _raceMode is not { } race)
            return;
        if (data.Racer != race.MainRacer && !(race.RivalEnabled && data.Racer == race.ActiveRival))
            return;
        if (data.IsEnd || data.LapTimeInSeconds >= _bestLapChrono)
            return;
        _bestLapChrono = data.LapTimeInSeconds;
        SetChrono(StringFormattingTools.FormatTimeToSmallest(_bestLapChrono, noSign: true, truncMinutes: true));
        SetName(data.Racer.Actor?.Nickname ?? "");
        SetTeam(data.Racer.Pilot?.TeamName ?? "");
        ShowMessage();
    }

    protected override void OnFirstFrame() => Reset();

    protected override void OnFrame()
    {
        // The first test stops an idle panel from counting, so the message is played back once, on
        // the frame in which the time runs out.
        if (_timeLeft <= 0f || (_timeLeft -= Clock.FrameTime) > 0f)
            return;
        _translator.PlayBack();
    }

    protected override void OnDestroy()
    {
        _raceMode = null;
        _racerView = null;
    }
}
