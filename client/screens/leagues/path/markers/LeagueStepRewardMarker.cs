/*
 * Connects a reward from the catalog with its button and its picture. SetRewards first calls
 * AssignRewards, which stores the index and the callback that collecting needs, and then adds one
 * item for the kind of reward. SetCollectable enables the button once the marker is reached,
 * RegisterReward connects the second button, and CollectRewards passes the stored index to the
 * callback.
 */
using System.Globalization;
using Zorvik.Kivo.UI;
using Zorvik.Localization;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A reward that the player can collect once they have had enough cups.</summary>
public sealed class LeagueStepRewardMarker : RewardStepMarker
{
    [Authored]
    internal UiRect _rewardRoot = null!;

    [Authored]
    internal CurrenciesStepRewardItem _currenciesRewardUIModel = null!;

    [Authored]
    internal CustomizationStepRewardItem _customizationRewardUIModel = null!;

    [Authored]
    internal PerfPartsStepRewardItem _perfPartsRewardUIModel = null!;

    /// <summary>A second button that collects the reward.</summary>
    [Authored]
    internal Button? _rewardButtonBis;

    [Authored]
    internal SceneObject? _eliteBackground;

    // Texts shown after the number of items, for example "helmets" in "x3 helmets".
    [Authored]
    internal LocalizedString _carLocalizedText = new();

    [Authored]
    internal LocalizedString _liveriesLocalizedText = new();

    [Authored]
    internal LocalizedString _helmetsLocalizedText = new();

    [Authored]
    internal LocalizedString _stickersLocalizedText = new();

    /// <summary>
    /// Stays -1 until AssignRewards has run, and CollectRewards does nothing in that state.
    /// </summary>
    private int _rewardIndex = -1;
    private int _rewardUID = -1;
    private Action<int>? _consumeRewardAction;

    /// <summary>Index of the reward in the catalog's list.</summary>
    public int RewardIndex => _rewardIndex;
    public int RewardUID => _rewardUID;

    public void SetRewards(LeagueStepRewardData? rewards, Action<int>? consumeRewardAction, LeaguePathAssetLoader assetLoader)
    {
        if (rewards is null)
        {
            Logger.LogWarning(nameof(LeagueStepRewardMarker), $"[{Name}] Reward is null, can't initialize reward Marker");
            return;
        }
        AssignRewards(rewards, consumeRewardAction);
        // The first kind that applies is shown. If none applies, the marker has no picture, but
        // its reward is still assigned.
        if (rewards.IsCurrenciesReward)
            SetCurrenciesReward(rewards, assetLoader);
        else if (rewards.IsCustomizationReward)
            SetCustomizationReward(rewards, assetLoader);
        else if (rewards.IsPerfPartReward)
            SetPerfPartsReward(rewards);
    }

    /// <summary>Assigns the reward without showing its content yet. The player can already collect the reward.</summary>
    internal void AssignRewards(LeagueStepRewardData rewards, Action<int>? consumeRewardAction)
    {
        _rewardIndex = rewards.RewardIndex;
        _consumeRewardAction = consumeRewardAction;
        if (_eliteBackground != null)
            _eliteBackground.SetActive(rewards.IsElite);
        // Only the last part of the id is a number.
        string number = rewards.RewardUID[(rewards.RewardUID.LastIndexOf('.') + 1)..];
        // An id that ends in ".12" gives 12. Without a dot, LastIndexOf returns -1 and the whole
        // id is parsed. If parsing fails, _rewardUID becomes 0 rather than -1.
        if (!int.TryParse(number, NumberStyles.Integer, CultureInfo.InvariantCulture, out _rewardUID))
            Logger.LogWarning(nameof(LeagueStepRewardMarker), $"Unable to Parse reward UID {rewards.RewardUID} to int");
    }

    public void SetCurrenciesReward(LeagueStepRewardData rewards, LeaguePathAssetLoader assetLoader)
    {
        CurrenciesStepRewardItem item = Add(_currenciesRewardUIModel);
        // The item shows one amount. With 500 credits and 20 resource points, only the credits
        // appear.
        if (rewards.CreditsQuantity > 0)
            item.SetCreditsAmount(rewards.CreditsQuantity);
        else if (rewards.ResourcePointsQuantity > 0)
            item.SetResourcePointsAmount(rewards.ResourcePointsQuantity);
        else if (rewards.ExperiencePointsQuantity > 0)
            item.SetExperiencePointsAmount(rewards.ExperiencePointsQuantity);
        if (rewards.OverrideImagePath.Length > 0)
            item.OverrideImage(rewards.OverrideImagePath);
    }

    public void SetCustomizationReward(LeagueStepRewardData rewards, LeaguePathAssetLoader assetLoader)
    {
        CustomizationStepRewardItem item = Add(_customizationRewardUIModel);
        // All four calls write to the same item, so the last list that isn't null determines the
        // text. Kinds that the reward doesn't contain need a null list: an empty one would write
        // "x0".
        Show(rewards.CarUIDs, RewardUIType.Car, _carLocalizedText);
        Show(rewards.LiveryUIDs, RewardUIType.Livery, _liveriesLocalizedText);
        Show(rewards.HelmetUIDs, RewardUIType.Helmet, _helmetsLocalizedText);
        Show(rewards.StickerUIDs, RewardUIType.Stickers, _stickersLocalizedText);
        if (rewards.OverrideImagePath.Length > 0)
            item.OverrideImage(rewards.OverrideImagePath);

        void Show(List<string>? items, RewardUIType type, LocalizedString noun)
        {
            if (items is null)
                return;
            item.SetText($"x{items.Count} {noun.Text}");
            // An override replaces the picture, not the text, and is loaded by the outer method.
            // Without one, the first item stands for all: three helmets show "x3" and the picture
            // of items[0]. A helmet whose id isn't a number is loaded as a texture.
            if (rewards.OverrideImagePath.Length > 0 || items.Count == 0)
                return;
            // Helmets have a sprite instead of a texture.
            if (type == RewardUIType.Helmet && int.TryParse(items[0], CultureInfo.InvariantCulture, out int helmet))
                assetLoader.LoadSpriteAsync(assetLoader.GetIconPath(helmet, type)?.AssetPath, item.SetSprite);
            else
                assetLoader.LoadCustomizationTexture(items[0], type, item.SetCarImageTexture);
        }
    }

    public void SetPerfPartsReward(LeagueStepRewardData rewards)
    {
        // A reward with IsPerfPartReward must have PartsRewards, or the next statement throws. The
        // numbers go from regular to legendary, and the compiler wouldn't notice a swapped pair.
        PartsRewardData parts = rewards.PartsRewards!;
        Add(_perfPartsRewardUIModel)
            .SetCardRepartition(parts.RegularPartNumber, parts.RarePartNumber, parts.EpicPartNumber, parts.LegendaryPartNumber);
    }

    public override void SetCollectable(bool collectable)
    {
        base.SetCollectable(collectable);
        // Uses the stored Reached, so SetReached has to be called before this method for the
        // button to be enabled.
        EnableRewardButton(Reached && collectable);
        if (!Consumed)
            Empty();
    }

    public override void EnableRewardButton(bool enable)
    {
        base.EnableRewardButton(enable);
        // This button stays active, so remove its listeners.
        if (!enable && _rewardButtonBis != null)
            _rewardButtonBis!.Clicked.RemoveAllListeners();
    }

    public override void RegisterReward()
    {
        base.RegisterReward();
        if (_rewardButtonBis == null)
            return;
        // Clears first, so that registering again leaves a single listener and one press collects
        // once.
        _rewardButtonBis!.Clicked.RemoveAllListeners();
        _rewardButtonBis.Clicked.AddListener(OnRewardButtonPressed);
    }

    /// <summary>Collects the reward and marks it as collected immediately. If the request fails, <see cref="SetCollectable"/> undoes this.</summary>
    public override void OnRewardButtonPressed()
    {
        base.OnRewardButtonPressed();
        SetConsumedState(true);
        PlayUnlockedAnimation();
    }

    public override void CollectRewards()
    {
        // Passes the index, not RewardUID, so an id that couldn't be parsed doesn't prevent
        // collecting.
        if (_rewardIndex != -1)
            _consumeRewardAction?.Invoke(_rewardIndex);
    }

    private T Add<T>(T model)
        where T : Component
    {
        // Adds to _rewardRoot without removing earlier items, so the content is to be set once per
        // marker.
        T item = EngineObject.Clone(model, _rewardRoot);
        item.SceneObject.SetActive(true);
        return item;
    }
}
