/*
 * Sends one safety rating as text and reports only success or failure to the optional callback.
 */
using System.Globalization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Stores how fairly the player drives.</summary>
public sealed class GSUpdateSafetyRatingRequest(float safetyRatingValue, Action<bool>? callback) : IGSRequest
{
    private readonly float _safetyRatingValue = safetyRatingValue;
    private readonly Action<bool>? _callback = callback;

    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override IReadOnlyCollection<string> RejectionKeys => [Keys.Ranking.SafetyRating.Value];

    /// <summary>
    /// The invariant culture keeps the decimal point on devices whose language uses a comma: 0.5 is
    /// sent as "0.5", not "0,5".
    /// </summary>
    protected override void SendRequest() =>
        SendEvent(
            Keys.Ranking.UpdateSafetyRatingEventKey.Value,
            new JSONClass { [Keys.Ranking.SafetyRating.Value] = _safetyRatingValue.ToString(CultureInfo.InvariantCulture) }
        );

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false);
}
