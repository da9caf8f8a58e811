using Zorvik.Kivo.Race;

namespace Zorvik.Assets;

/// <summary>Racing settings that are tuned for the game's cars.</summary>
internal sealed class RaceSettings : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        // Makes cars about 4 km/h faster on a long straight: enough to catch up, but not to win.
        Add<CatchUpBoostSettings>(static settings =>
        {
            settings._aeroDampingCoefficient = -0.04f;
            settings._extraTorqueScale = 0.03f;
        });
        // Makes cars about 15 km/h faster on a long straight. With even less downforce, their wheels would spin.
        Add<DRSSettings>(static settings =>
        {
            settings._aeroDampingCoefficient = -0.2f;
            settings._aeroLoadCoefficient = -0.3f;
            settings._extraTorqueScale = 0.02f;
        });
        // Without any loss of energy, a broken wheel would bounce on the spot for minutes.
        Add<VehicleFxSettings>(static settings => settings._brokenWheelBouncinessCoefficient = 0.35f);

        void Add<T>(Action<T> fill)
            where T : SingletonDataAsset<T>, new()
        {
            content.Resource($"Singletons/Singleton_{typeof(T)}", content.Data(typeof(T).Name, fill));
        }
    }
}
