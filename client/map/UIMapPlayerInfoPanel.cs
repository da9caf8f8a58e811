using Zorvik.Brenik.Catalogs.MapElement;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>Tells about one player, beside the row on which he was touched.</summary>
public class UIMapPlayerInfoPanel : IMenu
{
    [Authored] internal UiRect _waiterTransform = null!;
    [Authored] internal SceneObject _content = null!;

    private Listeners<Action<bool>> _visitPerfshopEvent;

    /// <summary>Told whether the workshop is a friend's.</summary>
    public event Action<bool> VisitPerfshopEvent { add => _visitPerfshopEvent.Add(value); remove => _visitPerfshopEvent.Remove(value); }

    public UiRect WaiterTransform => _waiterTransform;
    public QuorPlayerProfile? Player { get; private set; }

    public void ShowContent(bool isShown) => _content.SetActive(isShown);

    public virtual void Initialize(QuorPlayerProfile player, bool isFriend, Event? currentEvent, MapRace? currentRace, bool canViewCar, bool hideOnOverflow)
    {
        Player = player;
        ShowContent(true);
    }

    /// <summary>Bound to a button.</summary>
    public void VisitPerfshop(bool isFriend) => _visitPerfshopEvent.Alive?.Invoke(isFriend);
}
