using Zorvik.Kivo.Player;
using Zorvik.Kivo.UI;
using MenuMode = Zorvik.Common.MainMenu.MainMenu;

namespace Zorvik.Kivo.MainMenu.UI;

// Handles events about the player.
public sealed partial class MainMenuHeader
{
    private KivoPlayerProfile? _playerProfile;
    private MenuMode? _mainMenuGameMode;

    /// <summary>Subscribes to events about the player. Also shows the profile, because its first update may have been missed.</summary>
    protected override void OnFirstFrame()
    {
        if (_parentMenu == null)
            _parentMenu = GetComponentInParent<UIMainMenu>();
        _xpIncrementText.SetSuffix(FormatHelper.GetConsumableIcon(Consumable.XP));
        if (KivoPlayerInfoManager.TryGetInstance is { } news)
        {
            news.LeagueChangedEvent += OnLeagueChanged;
            news.EliteLeagueChangedEvent += OnLeagueChanged;
            news.CurrencyBalanceChangedEvent += OnCurrencyBalanceChanged;
        }
        if (MenuMode.Current is { } menu)
        {
            _mainMenuGameMode = menu;
            menu.PlayerProfileUpdated += UpdateHeader;
        }
        else if (GameManager.TryGetInstance?.CurrentGameMode != null)
            Logger.LogError(nameof(MainMenuHeader), "Main menu header was found in a scene not set as MainMenu game mode");
        UpdateHeader();
    }

    protected override void OnDestroy()
    {
        Follow(null);
        if (_mainMenuGameMode is { } menu)
            menu.PlayerProfileUpdated -= UpdateHeader;
        _mainMenuGameMode = null;
        if (KivoPlayerInfoManager.TryGetInstance is not { } news)
            return;
        news.LeagueChangedEvent -= OnLeagueChanged;
        news.EliteLeagueChangedEvent -= OnLeagueChanged;
        news.CurrencyBalanceChangedEvent -= OnCurrencyBalanceChanged;
    }

    private void Follow(KivoPlayerProfile? player)
    {
        if (ReferenceEquals(player, _playerProfile))
            return;
        if (_playerProfile is { } former)
        {
            former.HelmetChanged -= SetHelmet;
            former.NumberChanged -= SetPlayerNumber;
            former.ShortNameChanged -= OnNameChanged;
            former.NicknameChangedEvent -= OnNameChanged;
            former.FlagCountryCodeChanged -= SetPlayerFlag;
            former.GametagBannerChanged -= SetGamertagBanner;
            former.GametagBadgeChanged -= SetGamertagBadge;
            former.Ranking.CupsPointsChanged -= SetCupValue;
            former.PlayerProfileUpdatedEvent -= OnPlayerUpdated;
            former.WalletProfile.PlayerWalletChangedEvent -= OnWalletChanged;
            former.Car.ModelDescriptionUIDChanged -= SetTeam;
        }
        _playerProfile = player;
        if (player is null)
            return;
        player.HelmetChanged += SetHelmet;
        player.NumberChanged += SetPlayerNumber;
        player.ShortNameChanged += OnNameChanged;
        player.NicknameChangedEvent += OnNameChanged;
        player.FlagCountryCodeChanged += SetPlayerFlag;
        player.GametagBannerChanged += SetGamertagBanner;
        player.GametagBadgeChanged += SetGamertagBadge;
        player.Ranking.CupsPointsChanged += SetCupValue;
        player.PlayerProfileUpdatedEvent += OnPlayerUpdated;
        player.WalletProfile.PlayerWalletChangedEvent += OnWalletChanged;
        player.Car.ModelDescriptionUIDChanged += SetTeam;
    }

    /// <summary>Updates the player's cups, because CupsPointsChanged isn't raised when the services send the whole profile.</summary>
    private void OnPlayerUpdated(KivoPlayerProfile player) => SetCupValue(player.Ranking.CupsPoints);

    private void OnNameChanged(string name)
    {
        SetPlayerName(_playerProfile!.ShownNickname);
        SetPlayerTag(_playerProfile.ShownShortName);
    }

    private void OnWalletChanged(float resourcePoints, float tickets, float xp, float oldCurrency1, float oldCurrency2, bool silent)
    {
        ShowMoney(resourcePoints, tickets);
        SetXpInfo((int)xp);
    }

    /// <summary>
    /// Shows the player's balances. Does nothing while a new level is shown: the wallet doesn't contain the level's rewards yet, so the displayed
    /// numbers could drop.
    /// </summary>
    private void ShowMoney(float resourcePoints, float tickets)
    {
        if (KivoXpLevelUpRewardsWidget.TryGetInstance is { IsDisplaying: true })
            return;
        SetResearchPointsValue((int)resourcePoints);
        SetTicketsNumber((int)tickets);
    }

    private void OnCurrencyBalanceChanged(Consumable currency, int delta, int balance, bool force)
    {
        int before = balance - delta;
        switch (currency)
        {
            case Consumable.ResourcePoint:
                SetResearchPointsValue(before, delta);
                break;
            case Consumable.KivoTicket:
                SetTicketsNumber(before, delta);
                break;
            case Consumable.XP:
                _xpIncrementText.Set(before, reset: true);
                SetXpInfo(balance);
                break;
        }
    }

    private void OnLeagueChanged(int previousLeague, int nextLeague, bool newHighestLeague)
    {
        try
        {
            if (_playerProfile is { } player)
                SetLeagueValue(player.Ranking.CupsPoints);
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(MainMenuHeader), $"Error with OnLeagueChanged: {error.Message}", error);
        }
    }
}
