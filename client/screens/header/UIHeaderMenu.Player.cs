using System.Globalization;
using Social;
using SocialGameplay;
using Zorvik.Common.Player;
using Zorvik.Localization;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

// The player whose data the header displays. Until Display is called, the header only shows the local player's name and picture.
public sealed partial class UIHeaderMenu
{
    private const float CountSeconds = 0.2f;

    private bool _autoRefreshWallet = true;
    private LoadPortraitRequestEmitter? _portraitRequest;

    /// <summary>The player whose money and level are displayed.</summary>
    private IPlayerProfile? _owner;

    public QuorPlayerProfile? DisplayedProfile { get; private set; }

    /// <summary>Whether the money counters follow the wallet. If false, only the animation that moves money to the header changes them.</summary>
    public bool AutoRefreshWallet
    {
        get => _autoRefreshWallet;
        set
        {
            _autoRefreshWallet = value;
            if (value)
                RefreshWalletInstant();
        }
    }

    /// <summary>Displays the data of a player.</summary>
    /// <param name="profile">
    /// The player to display. If this is the profile of the local player's career on the world map, the money and the level come from their main
    /// profile.
    /// </param>
    public void Display(QuorPlayerProfile? profile, DisplayFlags flags)
    {
        _currentFlags = flags;
        ApplyDisplayFlags(flags);
        if (ReferenceEquals(profile, DisplayedProfile))
            return;
        if (_owner is { } owner)
            owner.PlayerWalletChanged -= OnWalletChanged;
        if (DisplayedProfile is { } old)
            old.MapProfile.LeagueProfile.ProfileUpdated -= RefreshLeague;
        DisplayedProfile = profile;
        _owner =
            profile is not null && ReferenceEquals(profile, QuorPlayerProgressionHelper.FindProfile())
                ? GameManager.TryGetInstance?.PlayerProfile
                : profile;
        if (profile is null || _owner is not { } player)
            return;
        player.PlayerWalletChanged += OnWalletChanged;
        profile.MapProfile.LeagueProfile.ProfileUpdated += RefreshLeague;
        RefreshGeneralInfo();
        ShowLevel(QuorPlayerHelper.GetShownLevel(player));
        if (_gaugeLevel != null)
            _gaugeLevel.Init(QuorPlayerHelper.GetCurrentLevelProgression(player));
        RefreshWallet(player.WalletProfile.ResourcePoints, player.WalletProfile.KivoTickets);
        if (_playerStars != null)
            _playerStars.Value = profile.Stars;
        RefreshLeague(profile.MapProfile.LeagueProfile);
    }

    private void ApplyDisplayFlags(DisplayFlags flags)
    {
        if (_walletPanel != null)
            _walletPanel.SetActive(HasDisplayFlag(flags, DisplayFlags.Wallet));
        UpdateBackButton();
    }

    /// <summary>Stops the counters and shows the final amounts.</summary>
    public void RefreshWalletInstant()
    {
        if (!_autoRefreshWallet || GameManager.TryGetInstance?.PlayerProfile is not { } player)
            return;
        foreach (TextCounter? counter in new[] { _playerDollars, _playerGold, _playerTickets })
            if (counter != null && counter.SceneObject.ActiveInHierarchy)
                counter.StopAllRoutines();
        if (_owner is null)
            return;
        if (_playerGold != null)
            _playerGold.Value = player.WalletProfile.KivoTickets;
        if (_playerDollars != null)
            _playerDollars.Value = player.WalletProfile.ResourcePoints;
    }

    /// <summary>Updates the picture of the player.</summary>
    /// <param name="countryCode">Shows this flag; if empty, the player's own picture.</param>
    public void RefreshPortraitImage(string countryCode)
    {
        ReleasePortrait();
        if (_imageProfile == null)
            return;
        _imageProfile.Enabled = false;
        if (countryCode.Length > 0)
            ShowPortrait(PortraitManager.LoadFlag(countryCode));
        else if (ShownPlayer is { } player)
            _portraitRequest = PortraitManager.LoadPortrait(player, ShowPortrait);
    }

    private IPlayerProfile? ShownPlayer => _owner ?? GameManager.TryGetInstance?.PlayerProfile;

    private void ShowPortrait(Sprite? portrait)
    {
        _imageProfile!.Sprite = portrait;
        _imageProfile.Enabled = true;
    }

    private void ReleasePortrait()
    {
        PortraitManager.CancelPortraitLoad(_portraitRequest);
        _portraitRequest = null;
        if (_imageProfile == null)
            return;
        PortraitManager.ReleaseSprite(_imageProfile.Sprite);
        _imageProfile.Sprite = null;
    }

    private void FollowNames(bool follows)
    {
        if (SocialGameplayManager.TryGetInstance is { } networks)
        {
            if (follows)
                networks.SocialNetworkImageRetrieved += OnSocialImageRetrieved;
            else
                networks.SocialNetworkImageRetrieved -= OnSocialImageRetrieved;
        }
        if (NicknameManager.TryGetInstance is not { } names)
            return;
        if (follows)
            names.NicknameChanged += OnNicknameChanged;
        else
            names.NicknameChanged -= OnNicknameChanged;
    }

    private void OnNicknameChanged(string name) => RefreshGeneralInfo();

    private void OnSocialImageRetrieved(SocialType network) => RefreshPortraitImage("");

    private void RefreshGeneralInfo()
    {
        if (ShownPlayer is not { } shown)
            return;
        if (_playerNameText != null && NicknameManager.TryGetInstance is { } names)
        {
            IPlayerProfile? player = GameManager.TryGetInstance?.PlayerProfile;
            string name = ReferenceEquals(player, shown) ? names.RetrieveOwnName() : names.RetrieveProfileName(shown);
            QuorLeagueProfile? league = QuorPlayerProgressionHelper.FindProfile()?.MapProfile.LeagueProfile;
            _playerNameText.SetPlayerName(name, useLeagueStyle: league is not null, league?.Active == true, league?.LeagueLevel ?? default);
        }
        if (_playerInfoText != null)
            _playerInfoText.Text = LocalizationTools.GetText("COMMON_LEVELROOKIE");
        RefreshPortraitImage("");
    }

    private void RefreshLeague(QuorLeagueProfile league)
    {
        if (_playerLeaguePoints != null)
            _playerLeaguePoints.Value = FormatHelper.FormatLeaguePoints(league.Points);
        if (_playerLeagueImage != null)
            _playerLeagueImage.SetupLeagueImage(league);
        if (_playerLegendPoints == null)
            return;
        _playerLegendPoints.SceneObject.SetActive(league.LegendPoints > 0.0);
        _playerLegendPoints.Value = MathF.Max(0f, FormatHelper.FormatLeaguePoints(league.LegendPoints));
    }

    private void OnWalletChanged(float resourcePoints, float tickets, float xp, float oldCurrency1, float oldCurrency2, bool silent)
    {
        if (!silent)
            RefreshWallet(resourcePoints, tickets);
        if (ShowLevel(QuorPlayerHelper.GetShownLevel(_owner)) && _levelAnimator != null)
            _levelAnimator.StartScaleAnimator();
        if (_gaugeLevel != null)
            _gaugeLevel.EnqueueNewValue(QuorPlayerHelper.GetCurrentLevelProgression(_owner), 0f);
    }

    private void RefreshWallet(float resourcePoints, float tickets)
    {
        if (!_autoRefreshWallet)
            return;
        Count(_playerDollars, resourcePoints);
        Count(_playerGold, tickets);

        static void Count(TextCounter? counter, float value)
        {
            if (counter != null && counter.TargetValue != value)
                counter.ChangeValueOverTime(value, CountSeconds);
        }
    }

    /// <summary>Displays a level. Returns whether another one was displayed before.</summary>
    private bool ShowLevel(int level)
    {
        string text = level.ToString("D2", CultureInfo.InvariantCulture);
        if (_levelText == null || _levelText.Text == text)
            return false;
        _levelText.Text = text;
        return true;
    }
}
