namespace Zorvik.Kivo.Event.Debug;

/// <summary>Sends scores for a qualification or race without driving it.</summary>
/// <param name="sendSubScore">Whether the score is a position, with the time as its sub-score.</param>
/// <param name="defaultScore">In the unit of the services: a position, or tenths of a microsecond.</param>
internal sealed class GPEventDebugSeriesControl(GPEventDebugPanel panel, bool sendSubScore, long defaultScore, long defaultSubScore)
{
    private const double UnitsPerSecond = 10_000_000.0;

    private readonly GPEventDebugPanel _debugPanel = panel;
    private readonly bool _sendSubScore = sendSubScore;
    private readonly long _defaultScore = defaultScore;
    private readonly long _defaultSubScore = defaultSubScore;

    private TextField _scoreInput = null!;
    private TextField _pointsInput = null!;
    private TextField? _subScoreInput;
    private Button _sendScoreButton = null!;
    private Button _completeSerieButton = null!;
    private Button _setPointsButton = null!;
    private SceneObject[] _parts = [];
    private GPEventSerieProfile? _serieProfile;
    private int _serieId = -1;
    private int _sessionId = -1;

    public void Show(DeveloperWindow page)
    {
        TextField[] fields = _sendSubScore
            ? page.Fields(("Place", ""), ("Seconds", ""), ("Points", ""))
            : page.Fields(("Seconds", ""), ("Points", ""));
        _scoreInput = fields[0];
        _subScoreInput = _sendSubScore ? fields[1] : null;
        _pointsInput = fields[^1];
        Button[] buttons = page.Buttons(("Send score", SendScore), ("Complete", CompleteSerieButton), ("Set points", SetPoints));
        _sendScoreButton = buttons[0];
        _completeSerieButton = buttons[1];
        _setPointsButton = buttons[2];
        _parts = [.. fields.Select(static field => field.SceneObject), .. buttons.Select(static button => button.SceneObject)];
    }

    public void SetActive(bool isActive)
    {
        foreach (SceneObject part in _parts)
            part.SetActive(isActive);
    }

    public void Init(GPEventSerieProfile profile, int sessionId)
    {
        _serieProfile = profile;
        _serieId = profile.SerieId;
        _sessionId = sessionId;
        LogLine($"Init Control serie {_serieId} session {sessionId}");
        _sendScoreButton.Interactable = _completeSerieButton.Interactable = _setPointsButton.Interactable = !profile.Locked;
    }

    internal static (long Score, long SubScore) Read(string score, string subScore, bool sendSubScore) =>
        sendSubScore
            ? ((long)Number(score), subScore.Length == 0 ? 0L : (long)(Number(subScore) * UnitsPerSecond))
            : ((long)(Number(score) * UnitsPerSecond), 0L);

    private static void LogLine(string line) => Logger.Log(nameof(GPEventDebugSeriesControl), line);

    private static double Number(string text) =>
        double.TryParse(text, out double value) && double.IsFinite(value)
            ? value
            : throw new FormatException($"\"{text}\" is not a valid score");

    private void SendScore()
    {
        (long score, long subScore) = Read(_scoreInput.Text, _subScoreInput?.Text ?? "", _sendSubScore);
        LogLine($"Serie {_serieId} session {_sessionId} Send Score {(float)score} (ss: {(float)subScore})");
        _debugPanel.SetScoreForSession(_serieId, _sessionId, score, subScore);
    }

    private void CompleteSerieButton()
    {
        LogLine($"Serie {_serieId} auto complete");
        if (_serieProfile is { } serie)
            _debugPanel.AutoCompleteSerie(serie, _defaultScore, _defaultSubScore, 0);
    }

    private void SetPoints() => _debugPanel.SetSeriePoints(_serieId, DeveloperWindow.ReadNumber(_pointsInput));
}
