/*
 * Sends the match group and the graphics mode as one event, and turns the thresholds in the
 * response into an array of periods. Read stores the array before OnSuccess passes it on, so the
 * callback gets at least one period together with true, and null together with false. A failure
 * also disconnects GSRTManager.
 */
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Starts the backend's search for a rival, who is announced later in a message.</summary>
/// <param name="callback">Gets the times at which the search widens, in seconds since its start.</param>
public sealed class GSStartMatchmakingRequest(string matchGroup, string graphicsQualityMode, Action<bool, float[]?>? callback) : IGSRequest
{
    public const float DEFAULT_THRESHOLD = 5f;
    public const string MATCH_CONFIGURATION_THRESHOLDS_KEY = MatchProtocol.Thresholds;
    public const string THRESHOLD_PERIOD_KEY = MatchProtocol.Period;

    private float[] _periods = [];

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    public override bool HandleError()
    {
        // False leaves the waiting requests in place when GiveUp ends this one.
        RaiseError(NetworkError.NetworkErrorType.MatchmakingError);
        return false;
    }

    protected override void SendRequest() =>
        SendEvent(
            Keys.Matchmaking.StartMatchmakingEventKey.Value,
            new JSONClass
            {
                [Keys.Matchmaking.MatchGroup.Value] = matchGroup,
                [Keys.Player.GraphicsQualityMode.Value] = graphicsQualityMode,
            }
        );

    protected override bool Read(JSONNode data)
    {
        // Replaces the whole array, so a repeated attempt keeps nothing from an earlier one. A
        // response without thresholds still counts as a success, because ReadPeriods falls back to
        // a default.
        _periods = ReadPeriods(data);
        return true;
    }

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true, _periods);

    /// <summary>
    /// Delete also leads here if there was no result yet, so dropping the request disconnects too.
    /// The player's message comes from HandleError, which GiveUp calls after this method.
    /// </summary>
    protected override void OnFailure(JSONNode? response)
    {
        callback.Alive?.Invoke(false, null);
        GSRTManager.TryGetInstance?.Disconnect(nameof(GSStartMatchmakingRequest) + " - OnFailure()", triggerError: false);
    }

    /// <summary>
    /// Keeps the order of the thresholds and skips entries without a period: 3, null, 8 becomes [3,
    /// 8]. A missing configuration, an empty list and a list without periods all give [5].
    /// </summary>
    private static float[] ReadPeriods(JSONNode answer)
    {
        var periods = new List<float>();
        if (answer[Keys.Matchmaking.MatchConfiguration.Value] is not JSONClass configuration)
        {
            Logger.LogError(nameof(GSStartMatchmakingRequest), "Failed to retrieve match configuration from response :\n" + answer);
        }
        else if (configuration[MATCH_CONFIGURATION_THRESHOLDS_KEY] is not JSONArray { Count: > 0 } thresholds)
        {
            Logger.LogError(
                nameof(GSStartMatchmakingRequest),
                "Failed to retrieve match thresholds from configuration :\n" + configuration
            );
        }
        else
        {
            foreach (JSONNode? threshold in thresholds)
                if (threshold?[THRESHOLD_PERIOD_KEY] is { } period)
                    periods.Add(period.AsFloat);
        }
        if (periods.Count > 0)
            return [.. periods];
        Logger.LogWarning(nameof(GSStartMatchmakingRequest), "No threshold found in response yet : adding default threshold.");
        return [DEFAULT_THRESHOLD];
    }
}
