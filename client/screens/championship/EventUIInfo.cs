/*
 * Fills a panel with the name, pictures and first-place rewards of an event. Init can be called
 * again for another event: it unloads the old pictures, requests the new ones and, for ranked
 * events only, builds the reward text. The three picture layers go through loaders that OnDestroy
 * unloads as well.
 */
using System.Text;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>The main information about an event: its name, its picture and the winner's rewards.</summary>
public sealed class EventUIInfo : Component
{
    [Authored]
    internal Label? _eventNameText;

    [Authored]
    internal Image? _eventIcon;

    /// <summary>Text with the placeholder "%%rewardList%%".</summary>
    [Authored]
    internal LocalizedRichText? _topRewardsText;

    [Authored]
    internal ChampionshipDiapoNames? _championshipDiapoNames;

    [Authored]
    internal Image? _diapoBackground;

    [Authored]
    internal Image? _diapoBlazon;

    [Authored]
    internal Image? _diapoCars;

    private readonly ChampionshipDiapoLoader _diapoBackgroundLoader = new();
    private readonly ChampionshipDiapoLoader _diapoBlazonLoader = new();
    private readonly ChampionshipDiapoLoader _diapoCarsLoader = new();
    private Event? _currentEvent;

    public void Init(Event? newEvent)
    {
        // Null keeps whatever event is already on display.
        if (newEvent is null)
            return;
        _currentEvent = newEvent;
        if (_eventNameText != null)
            _eventNameText.Text = newEvent.Name;
        // The loaders are reused for each event, so they have to let go of the old sprites before
        // LoadImages starts.
        UnloadImages();
        LoadImages(newEvent);
        // Other kinds of event leave the reward text unchanged.
        if (newEvent is EventRanked competition)
            InitializeRewards(competition);
    }

    protected override void OnDestroy()
    {
        _currentEvent = null;
        UnloadImages();
    }

    /// <summary>
    /// The layers and the icon are independent: without the name database the icon is still set,
    /// and without the icon parameters the layers still load.
    /// </summary>
    private void LoadImages(Event shown)
    {
        if (_championshipDiapoNames is { } names)
        {
            if (_diapoBackground != null)
                _diapoBackgroundLoader.BeginLoadDiapoSprite(_diapoBackground, names.GetBackgroundSpriteName(shown.DiapoBackground));
            if (_diapoBlazon != null)
                _diapoBlazonLoader.BeginLoadDiapoSprite(_diapoBlazon, names.GetBlazonSpriteName(shown.DiapoBlazon));
            if (_diapoCars != null)
                _diapoCarsLoader.BeginLoadDiapoSprite(_diapoCars, names.GetCarSpriteName(shown.DiapoCars));
        }
        if (_eventIcon == null || UIMapHelper.TryGetInstance?.DaridIconParameters is not { } icons)
            return;
        DaridIconParameters.ChampSoloInfos? infos = icons.GetChampSoloInfos(shown);
        // An event without an entry hides the icon, since UnloadImages has just emptied its
        // sprite.
        _eventIcon.SceneObject.SetActive(infos is not null);
        if (infos is not null)
            _eventIcon.Sprite = infos.SpriteNormal;
    }

    private void UnloadImages()
    {
        ReadOnlySpan<ChampionshipDiapoLoader> loaders = [_diapoBackgroundLoader, _diapoBlazonLoader, _diapoCarsLoader];
        foreach (ChampionshipDiapoLoader loader in loaders)
            loader.UnloadDiapoSprite();
        if (_eventIcon != null)
            _eventIcon.Sprite = null;
    }

    /// <summary>
    /// Lists what rank 1 would receive at the player's own league level, so two players can see
    /// different rewards for the same event. Without a profile the level is unknown and the text is
    /// left alone.
    /// </summary>
    private void InitializeRewards(EventRanked competition)
    {
        if (_topRewardsText == null)
            return;
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player)
        {
            Logger.LogError(nameof(EventUIInfo), "Player profile cast failed");
            return;
        }
        var text = new StringBuilder();
        // Rewards with a value of zero or less are skipped. If none remain, the placeholder is
        // replaced by an empty text.
        foreach (Reward reward in competition.GetFinalRewardsForRank(1, (float)player.MapProfile.LeagueProfile.LeagueLevel))
            if (reward.Value > 0)
            {
                // The separator goes in front of every reward, including the first, so two rewards
                // give separator, reward, separator, reward.
                text.Append(FormatHelper.GetFormattedSeparator(FormatHelper.ConsumablesSeparator.LargeSpace))
                    .Append(reward.GetRewardStringWithIcon());
            }
        _topRewardsText.AddReplacementString("%%rewardList%%", text.ToString());
    }
}
