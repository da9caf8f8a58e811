using System.Globalization;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.Shop;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The strip on top of the main menu: who plays, how they stand, and what they have to spend.</summary>
public sealed partial class MainMenuHeader : Component
{
    [Authored(Optional = true)] internal UIMainMenu? _parentMenu;

    /// <summary>Covers the header while nothing of it may be pressed.</summary>
    [Authored(Optional = true)] internal SceneObject? _locker;
    [Authored(Optional = true)] internal PlayerProfilePanel? _playerInfosModifier;
    [Authored] internal Label _playerNumberText = null!, _playerNameText = null!, _playerTagText = null!;
    [Authored] internal VIPTextMaterialChanger _playerNumberTextMatChanger = null!, _playerTagTextMatChanger = null!;
    [Authored] internal VIPImageMaterialChanger _teamColorImage = null!;
    [Authored] internal Image _flagImage = null!, _helmetImage = null!;
    [Authored] internal GamertagUI _gamertagUI = null!;
    [Authored] internal UITextNumberAnimated _xpIncrementText = null!, _ticketsNumberText = null!, _researchPointsText = null!;
    [Authored] internal Label _lvlXPLabel = null!;
    [Authored] internal Image _XPLevelProgression = null!;

    /// <summary>Shows that the player has reached a new level.</summary>
    [Authored(Optional = true)] internal ScaleAnimator? _levelAnimator;

    /// <summary>The sign of the elite league's tier.</summary>
    [Authored(Optional = true)] internal Label? _leagueText;
    [Authored] internal LeagueProgressionDisplay _leagueProgression = null!;

    private static KivoDataCatalog? Series => DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>();

    /// <summary>Where the player's name is changed.</summary>
    public PlayerProfilePanel? PlayerPanel => _playerInfosModifier != null ? _playerInfosModifier : null;

    public void Show() => SceneObject.SetActive(true);
    public void Hide() => SceneObject.SetActive(false);

    public void Lock()
    {
        if (_locker == null) return;
        _locker.SetActive(true);
        _locker.Transform.SetAsLastSibling();
    }

    public void Unlock()
    {
        if (_locker != null) _locker.SetActive(false);
    }

    public void UpdateHeader()
    {
        Follow(KivoPlayerProfile.Current);
        if (_playerProfile is not { } player) return;
        SetTeam(player.Car.ModelDescriptionUID);
        SetPlayerName(player.ShownNickname);
        SetPlayerTag(player.ShownShortName);
        SetPlayerNumber(player.Number);
        ShowMoney(player.WalletProfile.ResourcePoints, player.WalletProfile.KivoTickets);
        SetCupValue(player.Ranking.CupsPoints);
        SetXpInfo((int)player.WalletProfile.XP);
        SetPlayerFlag(player.ShownFlagCountryCode);
        SetHelmet(player.Helmet);
        _gamertagUI.LoadBadgeFromProfile(player);
        _gamertagUI.LoadBannerFromProfile(player);
    }

    /// <summary>The colour of the team that races the car.</summary>
    public void SetTeam(int modelDescriptionUID)
    {
        if (Series?.GetTeamByModelDescUID(modelDescriptionUID, KivoPlayerInfoManager.GetSeasonYear()) is not { } team)
        {
            Logger.LogError(nameof(MainMenuHeader), $"Team with model description {modelDescriptionUID} not found.");
            return;
        }
        _playerNumberTextMatChanger.SetColor(team.MainColor);
        _playerTagTextMatChanger.SetColor(team.MainColor);
        _teamColorImage.SetColor(team.MainColor);
    }

    /// <summary>Players write their names themselves, so nothing in them may look like a tag.</summary>
    public void SetPlayerName(string name) => _playerNameText.Text = Label.WithoutTags(name);

    public void SetPlayerTag(string name) => _playerTagText.Text = Label.WithoutTags(name);
    public void SetPlayerNumber(int number) => _playerNumberText.Text = Write(number);

    public void SetPlayerFlag(string countryCode)
    {
        if (DatabaseManager.TryGetInstance?.FlagDatabase?.GetFlagByCountryCode(countryCode) is { } flag)
            UIHelpers.LoadImage(flag.Path, _flagImage, null, typeof(MainMenuHeader), PriorityLoad.High);
        // The list of flags has told of an unknown one.
        else if (DatabaseManager.TryGetInstance?.FlagDatabase is null) Logger.LogError(nameof(MainMenuHeader), $"Failed to get flag resource for country code : {countryCode}");
    }

    public void SetHelmet(int helmetUID)
    {
        KivoHelmet? helmet = Series?.GetKivoHelmet(helmetUID);
        if (helmet?.SpritePath is { Length: > 0 } path) UIHelpers.LoadImage(path, _helmetImage, null, typeof(MainMenuHeader), PriorityLoad.High);
        // The catalog has told of an unknown one.
        else if (helmet is not null) Logger.LogWarning(nameof(MainMenuHeader), "Helmet UID not found in catalog or sprite path was null.");
    }

    public void SetGamertagBanner(int bannerUID) => _gamertagUI.LoadBannerFromUID(bannerUID);
    public void SetGamertagBadge(int badgeUID) => _gamertagUI.LoadBadgeFromUID(badgeUID);

    public void SetCupValue(int cupValue)
    {
        _leagueProgression.SetCupValue(cupValue);
        SetLeagueValue(cupValue);
    }

    public void SetLeagueValue(int cupsPoints)
    {
        if (_leagueText == null || DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>() is not { } leagues) return;
        leagues.GetLeagueByCupsPoints(Math.Max(cupsPoints, 0), out int league, out int eliteTier);
        bool isElite = league == leagues.Configuration?.EliteLeagueIndex;
        _leagueText.SceneObject.SetActive(isElite);
        if (isElite) _leagueText.Text = KivoEliteLeaguesTools.GetEliteIcon(eliteTier, isTinted: true);
    }

    /// <summary>Level and progress change together with the number.</summary>
    public void SetXpInfo(int xp)
    {
        _xpIncrementText.ValueUpdatedTrigger += UpdateXPDisplay;
        _xpIncrementText.Set(xp, reset: false);
    }

    public void SetTicketsNumber(int ticketsNumber) => _ticketsNumberText.Set(ticketsNumber, reset: false);

    /// <summary>Shows an increase from where it began.</summary>
    public void SetTicketsNumber(int ticketsNumber, int amountDiff) => AnimateCounter(_ticketsNumberText, ticketsNumber, amountDiff);

    public void SetResearchPointsValue(int researchPoints) => _researchPointsText.Set(researchPoints, reset: false);

    /// <inheritdoc cref="SetTicketsNumber(int, int)"/>
    public void SetResearchPointsValue(int researchPoints, int amountDiff) => AnimateCounter(_researchPointsText, researchPoints, amountDiff);

    /// <summary>Where amounts fly to; none for what the header doesn't show. The counter rises by itself.</summary>
    public UITarget? GetCounterTarget(Consumable currency)
    {
        UITextNumberAnimated? counter = currency switch
        {
            Consumable.KivoTicket => _ticketsNumberText,
            Consumable.ResourcePoint => _researchPointsText,
            Consumable.XP => _xpIncrementText,
            _ => null,
        };
        return counter?.GetComponent<UITarget>() ?? counter?.SceneObject.AddComponent<UITarget>();
    }

    // Bound to the player's name.
    public void OnNicknameButtonPressed()
    {
        if (_playerInfosModifier != null) _playerInfosModifier.Enable();
        else Logger.LogWarning(nameof(MainMenuHeader), "Player Infos Modifier reference is missing, Abort!");
    }

    // Bound to the counters: there is more of it in the shop.
    public void OnMoneyPressed()
    {
        if (_parentMenu is not { ShopPanel: { } shop } menu) return;
        if (!ReferenceEquals(menu.CurrentPanel, shop)) menu.OpenPage(MainMenuPage.Shop);
        shop.ShowSection(ShopSectionCategory.CurrencyTab);
    }

    private void UpdateXPDisplay(int xp)
    {
        _xpIncrementText.ValueUpdatedTrigger -= UpdateXPDisplay;
        string level = Write(KivoExperienceHelpers.GetLevelFromXP(xp));
        if (_lvlXPLabel.Text.Length > 0 && _lvlXPLabel.Text != level && _levelAnimator != null) _levelAnimator.StartScaleAnimator();
        _lvlXPLabel.Text = level;
        _XPLevelProgression.FillAmount = KivoExperienceHelpers.GetLevelProgression(xp);
    }

    private static void AnimateCounter(UITextNumberAnimated counter, int before, int amountDiff)
    {
        counter.Set(before, reset: true);
        counter.Set(before + amountDiff, reset: false);
    }

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
