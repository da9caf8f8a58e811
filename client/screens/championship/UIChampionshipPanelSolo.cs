/*
 * Compares the player's stars with the championship's total and switches between a complete and an
 * incomplete view. Init drives it all: it sets the category emblem, the star text and the
 * prerequisites, and passes the rewards to ShowRewards only while stars are missing. The emblem's
 * path stays in _blazonPath, so that the resource can be given back on the next Init or on
 * destruction.
 */
using Map;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>The player's progress in a solo championship, and the rewards for winning all its stars.</summary>
public sealed class UIChampionshipPanelSolo : Component
{
    [Authored]
    internal Label _textStars = null!;

    /// <summary>While the championship is locked, lists the championships that the player must finish to unlock it.</summary>
    [Authored]
    internal Label _textDoFirst = null!;

    [Authored]
    internal SceneObject _panelNotComplete = null!;

    [Authored]
    internal SceneObject _panelComplete = null!;

    [Authored]
    internal SceneObject _imageValidated = null!;

    [Authored]
    internal LocalizedRichText _textSuggestedIP = null!;

    [Authored]
    internal Image _imageCategory = null!;

    [Authored]
    internal ScrollRectSnap? _rewardscroll;

    [Authored]
    internal GridLayoutGroupDynamic? _rewardsContent;

    [Authored]
    internal UIRewardItem _rewardItem1 = null!;

    [Authored]
    internal UIRewardItem _rewardItem2 = null!;

    /// <summary>
    /// Read by OnCellInit through the cell index, so it is assigned before RewardSlots.Show gets
    /// the grid.
    /// </summary>
    private List<Reward> _rewards = [];
    /// <summary>
    /// Path of the emblem in use, or empty if there is nothing to release.
    /// </summary>
    private string _blazonPath = "";

    public void Init(MapInfo mapInfo, ChampionshipSolo championshipSolo)
    {
        QuorPlayerProgressionHelper.GetChampionshipStars(championshipSolo.UniqueID, out int stars, out int total);
        _textSuggestedIP.AddReplacementString("%%suggestedPI%%", $"{championshipSolo.SuggestedIP}");
        ShowCategory(championshipSolo);
        // A total of 0 also counts as complete, since 0 >= 0.
        bool isComplete = stars >= total;
        _panelNotComplete.SetActive(!isComplete);
        _panelComplete.SetActive(isComplete);
        _imageValidated.SetActive(!isComplete && mapInfo.IsValidated);
        // Completion outranks the lock: a finished championship shows its star count even if the
        // map still reports it as locked.
        bool isLocked = mapInfo.IsLocked && !isComplete;
        _textStars.Text = isLocked ? FormatNeededStars(championshipSolo) : $"{TextIcon.STAR} {stars}/{total}";
        _textDoFirst.Text = isLocked ? FormatPrerequisites(mapInfo) : "";
        if (!isComplete)
            ShowRewards(Reward.CloneList(championshipSolo.CompleteRewards, includeZeroRewards: false));
    }

    protected override void OnDestroy()
    {
        ReleaseCategory();
        if (_rewardsContent != null)
            _rewardsContent.InitCell -= OnCellInit;
        _rewards = [];
    }

    /// <summary>
    /// A threshold of zero or less gives an empty text, so a locked championship without a star
    /// requirement shows only its prerequisites.
    /// </summary>
    private static string FormatNeededStars(ChampionshipSolo championship) =>
        championship.StarCountToUnlock <= 0
            ? ""
            : $"{TextIcon.LOCKBLACK} {championship.StarCountToUnlock} {TextIcon.STAR} {LocalizationTools.GetText("CHAMPIONSHIP_STARSNEEDED")}";

    private static string FormatPrerequisites(MapInfo place)
    {
        List<MapInfo> first = [];
        MapUtils.GetChampSoloToDoForUnlockList(place, first);
        // Without prerequisites the whole sentence is left out, as its placeholder would have no
        // name to take. Two places with the icon names A and B fill it with "A, B".
        return first.Count == 0
            ? ""
            : LocalizationTools
                .GetText("CHAMPIONSHIP_DOFIRST")
                .Replace("%%championshipName%%", string.Join(", ", first.Select(static other => other.IconName)), StringComparison.Ordinal);
    }

    private void ShowRewards(List<Reward> rewards)
    {
        _rewards = rewards;
        if (_rewardsContent != null)
        {
            // Init can run repeatedly on the same panel. Removing the handler first, which does
            // nothing if it isn't attached, keeps a single subscription, so each cell is filled
            // once.
            _rewardsContent.InitCell -= OnCellInit;
            _rewardsContent.InitCell += OnCellInit;
        }
        RewardSlots.Show(rewards, _rewardItem1, _rewardItem2, _rewardscroll, _rewardsContent);
    }

    private void OnCellInit(UiRect cell, int id)
    {
        if (id < _rewards.Count)
            cell.GetComponent<UIRewardItem>()?.SetReward(_rewards[id]);
    }

    /// <summary>Shows the emblem of the allowed car class. Championships for all cars have none.</summary>
    private void ShowCategory(Event shown)
    {
        // Has to run before _blazonPath is overwritten, or the previous path would be lost and its
        // resource never disposed.
        ReleaseCategory();
        _blazonPath = FindBlazonPath(shown);
        // The sprite is null if there is no path, no resource manager or no such resource, and the
        // next line then hides the image.
        _imageCategory.Sprite = _blazonPath.Length > 0 ? ResourceManager.TryGetInstance?.GetResource<Sprite>(_blazonPath) : null;
        _imageCategory.SceneObject.SetActive(_imageCategory.Sprite is not null);
    }

    /// <summary>
    /// The first non-empty list decides, and only its first entry counts: classes, then subclasses,
    /// then the class of the first listed vehicle. An event that names both a class and a subclass
    /// therefore shows the class.
    /// </summary>
    private static string FindBlazonPath(Event shown)
    {
        if (shown.VehicleClasses.Count > 0)
            return ActorHelper.VehicleBlasonRscPath + shown.VehicleClasses.GetByte(0);
        if (shown.VehicleSubClasses.Count > 0)
            return ActorHelper.VehicleBlasonRscPath + shown.VehicleSubClasses.GetByte(0);
        if (shown.VehicleDescriptions.Count > 0)
            return ActorHelper.VehicleBlasonRscPath + VehicleHelpers.GetVehicleClass(shown.VehicleDescriptions[0]);
        return "";
    }

    /// <summary>
    /// Can be called repeatedly, because the path is emptied at the end and an empty path returns
    /// at once. The image lets go of the sprite before the resource is disposed, so that it doesn't
    /// keep pointing at it.
    /// </summary>
    private void ReleaseCategory()
    {
        if (_blazonPath.Length == 0)
            return;
        if (_imageCategory != null)
            _imageCategory.Sprite = null;
        ResourceManager.TryGetInstance?.DisposeResource(_blazonPath);
        _blazonPath = "";
    }
}
