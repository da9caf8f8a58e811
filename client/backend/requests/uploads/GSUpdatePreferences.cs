/*
 * Sends the player's analytics refusal and copies the flags in the answer to the profile given at
 * construction. The profile changes only in Read, not when the request is created or sent.
 */
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Stores whether the player allows analytics.</summary>
public sealed class GSUpdatePreferences(KivoPlayerProfile player, bool analyticsDenied, Action<bool>? callback) : IGSRequest
{
    private readonly KivoPlayerProfile _player = player;
    private readonly bool _analyticsDenied = analyticsDenied;
    private readonly Action<bool>? _callback = callback;

    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override void SendRequest() =>
        SendEvent(
            Keys.Player.UpdatePreferencesEventKey.Value,
            new JSONClass { [Keys.PlayerStats.AnalyticsDenied.Value] = JSONNode.Text(_analyticsDenied) }
        );

    /// <summary>
    /// Each flag is overwritten only if its key is present. A response with only the denied flag
    /// set to true changes AnalyticsDenied and leaves AnalyticsEnabled as it was. A response with
    /// neither key still counts as read.
    /// </summary>
    protected override bool Read(JSONNode data)
    {
        if (data[Keys.PlayerStats.AnalyticsEnabled.Value] is { } enabled)
            _player.AnalyticsEnabled = enabled.AsBool;
        if (data[Keys.PlayerStats.AnalyticsDenied.Value] is { } denied)
            _player.AnalyticsDenied = denied.AsBool;
        Logger.Log(GetType().Name, $"AnalyticsEnabled : {_player.AnalyticsEnabled}, AnalyticsDenied : {_player.AnalyticsDenied}");
        return true;
    }

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false);
}
