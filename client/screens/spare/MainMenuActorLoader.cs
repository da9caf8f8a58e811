using QuorProfile;
using Vehicle;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Loads a car into the menu. Unlike the base class, <see cref="Load"/> doesn't return the car.</summary>
public sealed class MainMenuActorLoader(QuorVehicleProfile? actorProfile) : IActorLoader(actorProfile)
{
    public new void Load(Actor template, Transform? parentTransform) => base.Load(template, parentTransform);
}
