using Database;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

namespace Rewards;

/// <summary>Images of the championships that the rewards come from.</summary>
public sealed class UIRewardDiapos : Component
{
    [Authored]
    internal ChampionshipDiapoNames? _championshipDiapoNames;

    /// <summary>Its cells have a <see cref="UIRewardDiapoItem"/>.</summary>
    [Authored]
    internal GridLayoutGroupDynamic _diaposContent = null!;

    [Authored]
    internal ScrollRectSnap _diaposScroll = null!;

    private IReadOnlyList<RewardList> _rewardLists = [];

    public bool IsEmpty => _diaposContent.NbVirtualChildren == 0;

    private ChampionshipDiapoNames? Names => _championshipDiapoNames.Alive ?? DatabaseManager.TryGetInstance?.ChampionshipDiapoNames;

    public void LoadDiapos(IReadOnlyList<RewardList> rewardLists)
    {
        // Subscribe here instead of in OnWake, because the window may still be inactive.
        _diaposContent.InitCell += OnCellInit;
        _diaposContent.DeInitCell += OnCellReleased;
        // Daily events have no image, and neither have lists that don't come from an event.
        _rewardLists =
        [
            .. rewardLists.OfType<RewardListEvent>().Where(static list => list.Event != 0 && !FlashEventTools.IsDailyPrize(list)),
        ];
        Show(_rewardLists.Count);
    }

    public void UnLoadDiapos() => Show(0);

    protected override void OnDestroy()
    {
        if (_diaposContent == null)
            return;
        _diaposContent.InitCell -= OnCellInit;
        _diaposContent.DeInitCell -= OnCellReleased;
    }

    /// <summary>Shows this number of images, starting with the first one.</summary>
    private void Show(int count)
    {
        _diaposContent.NbVirtualChildren = count;
        _diaposScroll.NbElement = count;
        _diaposContent.Reinit(keepPosition: false);
        _diaposScroll.Reinit();
    }

    private void OnCellInit(UiRect cell, int index)
    {
        if (_rewardLists.ElementAtOrDefault(index) is RewardListEvent list)
            cell.GetComponent<UIRewardDiapoItem>()?.Init(Names, list);
    }

    private void OnCellReleased(UiRect cell, int index) => cell.GetComponent<UIRewardDiapoItem>()?.UnloadDiapoSprites();
}

/// <summary>The image of a championship, which consists of three layers.</summary>
public sealed class UIRewardDiapoItem : Component
{
    [Authored]
    internal Image _diapoBackground = null!;

    [Authored]
    internal Image _diapoBlazon = null!;

    [Authored]
    internal Image _diapoCars = null!;

    private readonly ChampionshipDiapoLoader[] _loaders = [new(), new(), new()];

    public void Init(ChampionshipDiapoNames? names, RewardListEvent? list)
    {
        if (list is null)
        {
            Logger.LogError("UIRewardDiapo", "No RewardListEvent");
            return;
        }
        UnloadDiapoSprites();
        MapElementCatalog? map = MapElementCatalog.Current;
        // The event of a challenge isn't in the catalog. Use the championship of its first race instead.
        Event? shown =
            list is RewardListChallenge { Races: [var race, ..] } ? map?.FindEventFromRace(race) as Event
            : map?.ContainsEvent(list.Event) == true ? map.FindMapElementEvent(list.Event)
            : null;
        if (shown is null)
        {
            Logger.LogError("UIRewardDiapo", "No event");
            return;
        }
        _loaders[0].BeginLoadDiapoSprite(_diapoBackground, names?.GetBackgroundSpriteName(shown.DiapoBackground) ?? "");
        string? blazon =
            list is RewardListChallenge
                ? names?.GetBlazonChallengeSpriteName(shown.DiapoBlazon)
                : names?.GetBlazonSpriteName(shown.DiapoBlazon);
        _loaders[1].BeginLoadDiapoSprite(_diapoBlazon, blazon ?? "");
        _loaders[2].BeginLoadDiapoSprite(_diapoCars, names?.GetCarSpriteName(shown.DiapoCars) ?? "");
    }

    public void UnInit() => UnloadDiapoSprites();

    public void UnloadDiapoSprites()
    {
        foreach (ChampionshipDiapoLoader loader in _loaders)
            loader.UnloadDiapoSprite();
    }

    protected override void OnDestroy() => UnInit();
}
