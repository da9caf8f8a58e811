using Zorvik.Kivo.Race;

namespace Zorvik.Assets;

/// <summary>Rules of races that their settings leave at nothing.</summary>
internal sealed class RaceSettings : ContentPiece
{
    /// <summary>About 4 km/h on a long straight: enough to come back into sight, not to win.</summary>
    public override void Build(ContentOutput content) => content.Resource($"Singletons/Singleton_{typeof(CatchUpBoostSettings)}",
        content.Data<CatchUpBoostSettings>("CatchUpBoost", static settings =>
            (settings._aeroDampingCoefficient, settings._extraTorqueScale) = (-0.04f, 0.03f)));
}
