using QuorProfile;
using Vehicle;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Brings a car into the menu for callers that don't need it themselves.</summary>
public sealed class MainMenuActorLoader(QuorVehicleProfile? actorProfile) : IActorLoader(actorProfile)
{
    public new void Load(Actor template, Transform? parentTransform) => base.Load(template, parentTransform);
}
