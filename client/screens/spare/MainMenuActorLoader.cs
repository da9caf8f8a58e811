using QuorProfile;
using Vehicle;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Loads a car into the menu for callers that don't need a reference to it.</summary>
public sealed class MainMenuActorLoader(QuorVehicleProfile? actorProfile) : IActorLoader(actorProfile)
{
    public new void Load(Actor template, Transform? parentTransform) => base.Load(template, parentTransform);
}
