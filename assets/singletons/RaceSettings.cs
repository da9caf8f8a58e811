using Zorvik.Kivo.Race;

namespace Zorvik.Assets;

/// <summary>What the rules of races are worth in these cars.</summary>
internal sealed class RaceSettings : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        // About 4 km/h on a long straight: enough to come back into sight, not to win.
        Add<CatchUpBoostSettings>(static settings => (settings._aeroDampingCoefficient, settings._extraTorqueScale) = (-0.04f, 0.03f));
        // About 15 km/h there. Cars that lose more of their downforce spin their wheels up to 250 km/h.
        Add<DRSSettings>(static settings =>
            (settings._aeroDampingCoefficient, settings._aeroLoadCoefficient, settings._extraTorqueScale) = (-0.2f, -0.3f, 0.02f));
        // A wheel that loses nothing hops on one spot for minutes.
        Add<VehicleFxSettings>(static settings => settings._brokenWheelBouncinessCoefficient = 0.35f);

        void Add<T>(Action<T> fill) where T : SingletonDataAsset<T>, new() =>
            content.Resource($"Singletons/Singleton_{typeof(T)}", content.Data(typeof(T).Name, fill));
    }
}
