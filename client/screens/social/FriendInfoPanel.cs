using Zorvik.Brenik.Catalogs.MapElement;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>What a friend has reached, in the place of his card.</summary>
public sealed class FriendInfoPanel : UIMapPlayerInfoPanel
{
    [Authored] internal PlayerInfo _info = null!;

    public override void Initialize(QuorPlayerProfile player, bool isFriend, Event? currentEvent, MapRace? currentRace, bool canViewCar, bool hideOnOverflow)
    {
        base.Initialize(player, isFriend, currentEvent, currentRace, canViewCar, hideOnOverflow);
        _info.Init(player);
    }
}
