using System.Globalization;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Kivo.Tools;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A tier of a grand prix: the required points, the rewards, and whether they have been collected.</summary>
public sealed class GPEventLevelReward : FriezeLevelReward
{
    [Authored]
    internal SceneObject _rewardCollected = null!;

    /// <summary>Contains "%%points%%".</summary>
    [Authored]
    internal LocalizedRichText? _thresholdValueTxt;

    [Authored]
    internal GPEventLevelRewardDescriptionContainer? _descriptionContainer;

    /// <summary>Marks a tier that one of the player's scores has reached, in the colour of this score's cursor.</summary>
    [Authored]
    internal Image? _rewardIconBackground;

    /// <summary>Shows the season pass icon while the reward is locked.</summary>
    [Authored]
    internal Image? _rewardTypeIcon;

    [Authored]
    internal EngineEvent _onRewardCollect = new();

    /// <summary>Covers the reward while it's locked because the player needs the season pass for it.</summary>
    [Authored]
    internal SceneObject? _lockLayer;

    [Authored]
    internal Button? _seasonPassButton;

    private int _currentEventUID = int.MinValue;

    public override void SetThresholdValue(float value)
    {
        base.SetThresholdValue(value);
        if (_thresholdValueTxt != null)
            _thresholdValueTxt.AddReplacementString("%%points%%", value.ToString(CultureInfo.CurrentCulture));
    }

    public override void Collect(int cursorIndex, bool useAnimation)
    {
        _rewardCollected.SetActive(true);
        // The best and the current score have the same colour here.
        bool isOwn = cursorIndex <= GPEventRewardFrieze.ACTUAL_SCORE_INDEX_CURSOR;
        bool changesColour = isOwn || !IsCollected;
        if (changesColour && _rewardIconBackground != null && Frieze is { } frieze)
            _rewardIconBackground.Color = frieze.GetColorCursor(isOwn ? GPEventRewardFrieze.ACTUAL_SCORE_INDEX_CURSOR : cursorIndex);
        if (!IsCollected && useAnimation)
            _onRewardCollect.Invoke();
        base.Collect(cursorIndex, useAnimation);
    }

    public override void ResetReward()
    {
        base.ResetReward();
        _rewardCollected.SetActive(false);
    }

    public void InitDescriptionContainer(GPEventReward? reward)
    {
        if (_descriptionContainer != null)
            _descriptionContainer.Init(reward);
        InitSeasonPassLock(reward?.IsSeasonPassExclusive == true);
    }

    /// <summary>Locks the reward if it requires the season pass, the pass is for sale and the player doesn't own it.</summary>
    public void InitSeasonPassLock(bool isSeasonPassOnly)
    {
        GPEventSeasonDescription? season = isSeasonPassOnly ? GPEventManager.TryGetInstance?.GetCurSeasonDescription() : null;
        bool isLocked =
            season is not null && SeasonPassHelper.IsEventPassForSale(season) && !SeasonPassHelper.DoPlayerOwnSeasonPass(season.UniqueID);
        _rewardCollected.SetActive(IsCollected && !isLocked);
        if (_lockLayer != null)
            _lockLayer.SetActive(isLocked);
        if (!isLocked)
            return;
        _currentEventUID = season!.UniqueID;
        if (_seasonPassButton != null)
        {
            _seasonPassButton.Clicked.RemoveListener(OnSeasonPassButtonClick);
            _seasonPassButton.Clicked.AddListener(OnSeasonPassButtonClick);
        }
        if (_rewardIconBackground != null)
            _rewardIconBackground.Color = Color.White;
        if (_rewardTypeIcon != null)
            SpriteLoaderHelper.LoadAsyncSprite(KivoConstants.PASS_ICON_PATH, OnPathSpriteLoaded, PriorityLoad.High);
    }

    public void OnSeasonPassButtonClick() => SeasonPassHelper.OpenShopPopUpForSeasonPass(_currentEventUID);

    private void OnPathSpriteLoaded(Sprite sprite)
    {
        if (_rewardTypeIcon != null)
            _rewardTypeIcon.Sprite = sprite;
    }
}
