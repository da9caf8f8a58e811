using System.Globalization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Stores how fairly the player drives.</summary>
public sealed class GSUpdateSafetyRatingRequest(float safetyRatingValue, Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override IReadOnlyCollection<string> Refusals => [Keys.Ranking.SafetyRating.Value];

    protected override void SendRequest() => SendEvent(Keys.Ranking.UpdateSafetyRatingEventKey.Value, new JSONClass
    {
        [Keys.Ranking.SafetyRating.Value] = safetyRatingValue.ToString(CultureInfo.InvariantCulture),
    });

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false);
}
