using Zorvik.Kivo.Race;

namespace Zorvik.Network;

/// <summary>Shows testers the ping and latency of a duel. Hidden on live servers.</summary>
public sealed class GSRTPingIndicator : Component
{
    [Storable]
    public struct PingThreshold
    {
        /// <summary>In milliseconds. The last threshold covers all higher values.</summary>
        [Authored]
        public long MaxValue;

        [Authored]
        public Color AssociatedColor;
    }

    private const float Half = 0.5f;
    private const float MillisecondsPerSecond = 1000f;

    [Authored]
    internal bool _pingEnabled;

    [Authored]
    internal bool _latencyEnabled = true;

    [Authored]
    internal float _secondsBetweenPingChecks = 1f;

    /// <summary>Random variation of the displayed ping, as a fraction.</summary>
    [Authored]
    internal float _deltaPercentageFakeOffset = 0.2f;

    [Authored]
    internal string _defaultValueToDisplay = "-";

    [Authored]
    internal int _maxValueToDisplay = 980;

    [Authored]
    internal PingThreshold[] _pingThresholds = [];

    [Authored]
    internal PingThreshold[] _latencyThresholds = [];

    [Authored]
    internal Label _pingText = null!;

    [Authored]
    internal Label _latencyText = null!;

    private float _timer;
    private float _physicsLagTime;
    private int _physicsPingValue;
    private int _physicsLatencyValue;
    private int _gameSparksPingValue;
    private int _gameSparksLatencyValue;
    private bool _isListening;

    /// <summary>Shows a component during duels on test servers, and disables it in other modes and on live servers.</summary>
    internal static bool ShowForTesters(Component indicator, bool isWanted)
    {
        GameManager? game = GameManager.TryGetInstance;
        bool isLive =
            (INetworkManager.HasInstance && INetworkManager.Instance.IsRealLive) || game?.PlayerProfile?.IsOnARealLiveServer == true;
        if (isWanted && !isLive && game?.CurrentGameMode is null)
        {
            Logger.LogWarning(indicator.GetType().Name, "No game manager or current game mode found.");
            return false;
        }
        bool isShown = isWanted && !isLive && game!.CurrentGameMode is DuelRaceMode;
        indicator.SceneObject.SetActive(isShown);
        indicator.Enabled = isShown;
        return isShown;
    }

    protected override void OnFirstFrame()
    {
        if (!ShowForTesters(this, isWanted: true))
            return;
        Prepare(_pingEnabled, _pingThresholds, _pingText);
        Prepare(_latencyEnabled, _latencyThresholds, _latencyText);
        RefreshTexts();
        if (GSRTManager.TryGetInstance is not { } session)
        {
            Logger.LogWarning(nameof(GSRTPingIndicator), "No GSRTManager found.");
            return;
        }
        _isListening = true;
        if (_pingEnabled)
            session.PingChanged += OnPingChanged;
        if (_latencyEnabled)
            session.LatencyChanged += OnLatencyChanged;
    }

    protected override void OnFrame()
    {
        _timer += Clock.FrameTime;
        if (_timer < _secondsBetweenPingChecks)
            return;
        _timer -= _secondsBetweenPingChecks;
        RefreshLag();
        RefreshTexts();
    }

    protected override void OnDestroy()
    {
        if (!_isListening || GSRTManager.TryGetInstance is not { } session)
            return;
        if (_pingEnabled)
            session.PingChanged -= OnPingChanged;
        if (_latencyEnabled)
            session.LatencyChanged -= OnLatencyChanged;
    }

    private void OnPingChanged(int value) => _gameSparksPingValue = value;

    private void OnLatencyChanged(int value) => _gameSparksLatencyValue = value;

    private static void Prepare(bool isEnabled, PingThreshold[] thresholds, Label text)
    {
        if (!isEnabled)
            text.SceneObject.SetActive(false);
        else if (thresholds.Length > 0)
            thresholds[^1].MaxValue = long.MaxValue;
    }

    private void RefreshLag()
    {
        if (!SyncMultiplayerManager.Instance.TryGetAverageLagTime(out _physicsLagTime) || Maths.Approximately(_physicsLagTime, 0f))
        {
            _physicsPingValue = 0;
            _physicsLatencyValue = 0;
            return;
        }
        float spread = SharedRandom.Range(-_deltaPercentageFakeOffset, _deltaPercentageFakeOffset);
        if (_pingEnabled)
            _physicsPingValue = (int)MathF.Round(_physicsLagTime * Half * (1f + spread) * MillisecondsPerSecond);
        if (_latencyEnabled)
            _physicsLatencyValue = (int)MathF.Round(_physicsLagTime * MillisecondsPerSecond);
    }

    private void RefreshTexts()
    {
        bool isAlone = GSRTManager.TryGetInstance?.RTSessionInfo is { IsPlayingAlone: true };
        if (_pingEnabled)
            Write(_pingText, isAlone || _physicsPingValue == 0 ? _gameSparksPingValue : _physicsPingValue, " ms (ping)", _pingThresholds);
        if (_latencyEnabled)
        {
            Write(
                _latencyText,
                isAlone || _physicsLatencyValue == 0 ? _gameSparksLatencyValue : _physicsLatencyValue,
                " ms (latency)",
                _latencyThresholds
            );
        }
    }

    private void Write(Label text, int value, string unit, PingThreshold[] thresholds)
    {
        value = Math.Min(value, _maxValueToDisplay);
        text.Text = (value == 0 ? _defaultValueToDisplay : value.ToString(System.Globalization.CultureInfo.InvariantCulture)) + unit;
        int range = Array.FindIndex(thresholds, threshold => threshold.MaxValue >= value);
        if (range >= 0)
            text.Color = thresholds[range].AssociatedColor;
    }
}
