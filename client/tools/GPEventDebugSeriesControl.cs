namespace Zorvik.Kivo.Event.Debug;

/// <summary>Sends scores of a qualification or a race that nobody has driven.</summary>
/// <param name="sendSubScore">The score is a place, and its time comes beside it.</param>
/// <param name="defaultScore">As the services count: places, or tenths of a microsecond.</param>
internal sealed class GPEventDebugSeriesControl(GPEventDebugPanel panel, bool sendSubScore, long defaultScore, long defaultSubScore)
{
    private const double UnitsPerSecond = 10_000_000.0;

    private TextField _scoreInput = null!;
    private TextField? _subScoreInput;
    private Button[] _buttons = [];
    private GPEventSerieProfile? _serieProfile;
    private int _sessionId = -1;

    public void Show(DeveloperWindow page)
    {
        TextField[] fields = sendSubScore ? page.Fields(("Place", ""), ("Seconds", "")) : page.Fields(("Seconds", ""));
        (_scoreInput, _subScoreInput) = (fields[0], fields.ElementAtOrDefault(1));
        _buttons = page.Buttons(("Send", SendScore), ("Complete", CompleteSerieButton));
    }

    /// <summary>None rests.</summary>
    public void Init(GPEventSerieProfile? profile, int sessionId)
    {
        (_serieProfile, _sessionId) = (profile, sessionId);
        foreach (Button button in _buttons) button.Interactable = profile is { Locked: false };
    }

    internal static (long Score, long SubScore) Read(string score, string subScore, bool sendSubScore) => sendSubScore
        ? ((long)Number(score), subScore.Length == 0 ? 0L : (long)(Number(subScore) * UnitsPerSecond)) : ((long)(Number(score) * UnitsPerSecond), 0L);

    private static double Number(string text) =>
        double.TryParse(text, out double value) && double.IsFinite(value) ? value : throw new FormatException($"\"{text}\" is no score");

    private void SendScore()
    {
        if (_serieProfile is not { } serie) return;
        (long score, long subScore) = Read(_scoreInput.Text, _subScoreInput?.Text ?? "", sendSubScore);
        panel.SetScoreForSession(serie.SerieId, _sessionId, score, subScore);
    }

    private void CompleteSerieButton()
    {
        if (_serieProfile is { } serie) panel.AutoCompleteSerie(serie, defaultScore, defaultSubScore, 0);
    }
}
