using System.Globalization;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Tools;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The header of the main menu, with the player's name, standing and currencies.</summary>
public sealed partial class MainMenuHeader : Component
{
    [Authored]
    internal UIMainMenu? _parentMenu;

    /// <summary>Blocks the header while nothing in it may be pressed.</summary>
    [Authored]
    internal SceneObject? _locker;

    [Authored]
    internal PlayerProfilePanel? _playerInfosModifier;

    [Authored]
    internal Label _playerNumberText = null!;

    [Authored]
    internal Label _playerNameText = null!;

    [Authored]
    internal Label _playerTagText = null!;

    [Authored]
    internal VIPTextMaterialChanger _playerNumberTextMatChanger = null!;

    [Authored]
    internal VIPTextMaterialChanger _playerTagTextMatChanger = null!;

    [Authored]
    internal VIPImageMaterialChanger _teamColorImage = null!;

    [Authored]
    internal Image _flagImage = null!;

    [Authored]
    internal Image _helmetImage = null!;

    [Authored]
    internal GamertagUI _gamertagUI = null!;

    [Authored]
    internal UITextNumberAnimated _xpIncrementText = null!;

    [Authored]
    internal UITextNumberAnimated _ticketsNumberText = null!;

    [Authored]
    internal UITextNumberAnimated _researchPointsText = null!;

    [Authored]
    internal Label _lvlXPLabel = null!;

    [Authored]
    internal Image _XPLevelProgression = null!;

    /// <summary>Plays when the player has reached a new level.</summary>
    [Authored]
    internal ScaleAnimator? _levelAnimator;

    /// <summary>Its text is the icon of the player's elite tier. Inactive outside the elite league.</summary>
    [Authored]
    internal Label? _leagueText;

    [Authored]
    internal LeagueProgressionDisplay _leagueProgression = null!;

    private static KivoDataCatalog? Series => DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>();

    /// <summary>The panel in which the player's name can be changed.</summary>
    public PlayerProfilePanel? PlayerPanel => _playerInfosModifier.Alive;

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void Lock()
    {
        if (_locker == null)
            return;
        _locker.SetActive(true);
        _locker.Transform.SetAsLastSibling();
    }

    public void Unlock()
    {
        if (_locker != null)
            _locker.SetActive(false);
    }

    public void UpdateHeader()
    {
        Follow(KivoPlayerProfile.Current);
        if (_playerProfile is not { } player)
            return;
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

    /// <summary>Shows the colour of the team that races this car model.</summary>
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

    /// <summary>Shows the player's name. Angle brackets are replaced, because players could type markup into their names.</summary>
    public void SetPlayerName(string name) => _playerNameText.Text = Label.WithoutTags(name);

    public void SetPlayerTag(string name) => _playerTagText.Text = Label.WithoutTags(name);

    public void SetPlayerNumber(int number) => _playerNumberText.Text = Write(number);

    public void SetPlayerFlag(string countryCode)
    {
        if (DatabaseManager.TryGetInstance?.FlagDatabase?.GetFlagByCountryCode(countryCode) is { } flag)
            UIHelpers.LoadImage(flag.Path, _flagImage, null, typeof(MainMenuHeader), PriorityLoad.High);
        // The database has logged an unknown flag already.
        else if (DatabaseManager.TryGetInstance?.FlagDatabase is null)
            Logger.LogError(nameof(MainMenuHeader), $"Failed to get flag resource for country code : {countryCode}");
    }

    public void SetHelmet(int helmetUID)
    {
        KivoHelmet? helmet = Series?.GetKivoHelmet(helmetUID);
        if (helmet?.SpritePath is { Length: > 0 } path)
            UIHelpers.LoadImage(path, _helmetImage, null, typeof(MainMenuHeader), PriorityLoad.High);
        // The catalog has logged an unknown helmet already.
        else if (helmet is not null)
            Logger.LogWarning(nameof(MainMenuHeader), "Helmet UID not found in catalog or sprite path was null.");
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
        if (_leagueText == null || DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>() is not { } leagues)
            return;
        leagues.GetLeagueByCupsPoints(Math.Max(cupsPoints, 0), out int league, out int eliteTier);
        bool isElite = league == leagues.Configuration?.EliteLeagueIndex;
        _leagueText.SceneObject.SetActive(isElite);
        if (isElite)
            _leagueText.Text = KivoEliteLeaguesTools.GetEliteIcon(eliteTier, isTinted: true);
    }

    /// <summary>Shows the player's experience. The level is updated when the number's animation ends.</summary>
    public void SetXpInfo(int xp)
    {
        _xpIncrementText.ValueUpdatedTrigger += UpdateXPDisplay;
        _xpIncrementText.Set(xp, reset: false);
    }

    public void SetTicketsNumber(int ticketsNumber) => _ticketsNumberText.Set(ticketsNumber, reset: false);

    /// <summary>Shows the given number, then animates its change by the difference.</summary>
    public void SetTicketsNumber(int ticketsNumber, int amountDiff) => AnimateCounter(_ticketsNumberText, ticketsNumber, amountDiff);

    public void SetResearchPointsValue(int researchPoints) => _researchPointsText.Set(researchPoints, reset: false);

    /// <inheritdoc cref="SetTicketsNumber(int, int)"/>
    public void SetResearchPointsValue(int researchPoints, int amountDiff) =>
        AnimateCounter(_researchPointsText, researchPoints, amountDiff);

    /// <summary>Returns the target to which a collected currency flies, or null if the header doesn't show this currency.</summary>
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
        if (_playerInfosModifier != null)
            _playerInfosModifier.Enable();
        else
            Logger.LogWarning(nameof(MainMenuHeader), "Player Infos Modifier reference is missing, Abort!");
    }

    // Bound to the counters. Opens the shop's currency section.
    public void OnMoneyPressed()
    {
        if (_parentMenu is not { ShopPanel: { } shop } menu)
            return;
        if (!ReferenceEquals(menu.CurrentPanel, shop))
            menu.OpenPage(MainMenuPage.Shop);
        shop.ShowSection(ShopSectionCategory.CurrencyTab);
    }

    private void UpdateXPDisplay(int xp)
    {
        _xpIncrementText.ValueUpdatedTrigger -= UpdateXPDisplay;
        string level = Write(KivoExperienceHelpers.GetLevelFromXP(xp));
        if (_lvlXPLabel.Text.Length > 0 && _lvlXPLabel.Text != level && _levelAnimator != null)
            _levelAnimator.StartScaleAnimator();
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
