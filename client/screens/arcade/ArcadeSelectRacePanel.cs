using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>Lists single races. Some car classes can't enter off-road races.</summary>
public sealed class ArcadeSelectRacePanel : ILocalMultiplayerSelectRacePanel
{
    private const string ClassPlaceholder = "%%carCategory%%";

    private static readonly Class[] OFFROAD_RESTRICTED_CLASSES = [Class.C, Class.D];

    [Authored]
    internal LocalizedRichText _noOffroadText = null!;

    private readonly List<Class> _currentRestrictedClasses = [];

    public override IRaceItem? CurrentItem
    {
        get => base.CurrentItem;
        set
        {
            base.CurrentItem = value;
            _noOffroadText.SceneObject.SetActive(value is ArcadeRaceItem { IsLocked: true });
        }
    }

    public override void Initialize(MainMenuData data, UIMainMenu mainMenu)
    {
        _currentRestrictedClasses.Clear();
        foreach (MainMenuData.PlayerInformationsContainer? player in data.PlayerInformations ?? [])
        {
            if (
                player?._vehicleProfile?.FindModelDescription()?.GameplayDescription.Class is not { } own
                || Array.IndexOf(OFFROAD_RESTRICTED_CLASSES, own) < 0
                || _currentRestrictedClasses.Contains(own)
            )
                continue;
            _currentRestrictedClasses.Add(own);
        }
        _noOffroadText.AddReplacementString(
            ClassPlaceholder,
            string.Concat(_currentRestrictedClasses.Select(ActorHelper.RetrieveBlazonClassTextIcon))
        );
        base.Initialize(data, mainMenu);
    }

    protected override void _InstantiateItems(LocalMultiplayerConfiguration configuration)
    {
        foreach (ArcadeConfiguration race in configuration.ArcadeConfigurations)
        {
            AddItem<ArcadeRaceItem>()
                .Initialize(
                    Menu!.RaceThumbnails,
                    OnItemPressed,
                    race,
                    isLocked: _currentRestrictedClasses.Count > 0 && race.GetRoadType() == RoadType.OffRoad
                );
        }
    }

    protected override IRaceItem? FindInitialItem() =>
        base.FindInitialItem() is ArcadeRaceItem { IsLocked: false } item ? item : _items.FirstOrDefault();
}
