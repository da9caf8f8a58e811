using System.Collections;
using Analytics;
using Purchase;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using MenuMode = Zorvik.Common.MainMenu.MainMenu;

namespace Zorvik.Kivo.Player;

/// <summary>
/// Applies changes to the player that the backend sends without a request. Events that the main menu missed are raised when it next starts.
/// </summary>
public sealed partial class KivoPlayerInfoManager : Singleton<KivoPlayerInfoManager>
{
    /// <summary>Seconds of real time from the main menu's start until its missed events are raised.</summary>
    private const float MAIN_MENU_DISPATCH_DELAY = 1f;

    private const int None = -1;

    private (int Previous, int Next, bool IsHighest) _league = (None, None, false);
    private (int Previous, int Next, bool IsHighest) _eliteLeague = (None, None, false);

    // Only the last change is stored.
    private (Consumable Currency, int Delta)? _balanceChangedData;
    private readonly Queue<(
        int Level,
        GSMessageHelper.LevelUpGainedValuesHolder Gained,
        ConsumablesDictionary Currencies,
        List<RewardList> Rewards
    )> _levelChanges = [];

    private Listeners<Action<int, int, bool>> _leagueChangedEvent;
    private Listeners<Action<int, int, bool>> _eliteLeagueChangedEvent;
    private Listeners<Action<Consumable, int, int, bool>> _currencyBalanceChangedEvent;
    private Listeners<Action<int, GSMessageHelper.LevelUpGainedValuesHolder, ConsumablesDictionary, List<RewardList>>> _levelChangedEvent;

    /// <summary>
    /// Raised with the previous league, the new league, and whether the new league is the player's highest so far. Also raised at each return to the
    /// main menu.
    /// </summary>
    public event Action<int, int, bool> LeagueChangedEvent
    {
        add => _leagueChangedEvent.Add(value);
        remove => _leagueChangedEvent.Remove(value);
    }

    public event Action<int, int, bool> EliteLeagueChangedEvent
    {
        add => _eliteLeagueChangedEvent.Add(value);
        remove => _eliteLeagueChangedEvent.Remove(value);
    }

    /// <summary>Raised with a currency, the change, the new balance, and a value that no listener uses.</summary>
    public event Action<Consumable, int, int, bool> CurrencyBalanceChangedEvent
    {
        add => _currencyBalanceChangedEvent.Add(value);
        remove => _currencyBalanceChangedEvent.Remove(value);
    }

    /// <summary>Raised with the new level and everything that comes with it.</summary>
    public event Action<int, GSMessageHelper.LevelUpGainedValuesHolder, ConsumablesDictionary, List<RewardList>> LevelChangedEvent
    {
        add => _levelChangedEvent.Add(value);
        remove => _levelChangedEvent.Remove(value);
    }

    /// <summary>Whether a new level hasn't been reported in the main menu yet.</summary>
    public bool LevelChanged => _levelChanges.Count > 0;

    private static bool IsInMainMenu => GameManager.TryGetInstance?.CurrentGameMode is MenuMode;
    private static KivoLeagueCatalog? Leagues => DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>();

    public void DispatchCurrencyBalanceChangedEvent(Consumable consumable, int delta, int balance, bool force) =>
        Utils.InvokeEach(_currencyBalanceChangedEvent.Alive, handler => handler(consumable, delta, balance, force));

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted += OnGameModeStarted;
            if (game.GetGameContext<IInitializerGameContext>() is { } initializer)
                initializer.ConnectionHandler += OnProfileInitialized;
            if (KivoPlayerProfile.Current is { } player)
                player.PlayerProfileUpdatedEvent += OnProfileUpdated;
        }
        GSMessageHelper backend = GSMessageHelper.Instance;
        backend.LeagueChangedEvent += OnLeagueChanged;
        backend.EliteLeagueChangedEvent += OnEliteLeagueChanged;
        backend.CurrencyBalanceChangedEvent += OnCurrencyBalanceChanged;
        backend.LevelChangedEvent += OnLevelChanged;
    }

    private void OnProfileInitialized(IPlayerProfile? profile, bool connectionOK)
    {
        if (!connectionOK || profile is not KivoPlayerProfile player)
            return;
        int league = player.Ranking.LeagueTier;
        int eliteLeague = player.Ranking.EliteLeagueTier;
        _league = (league, league, false);
        _eliteLeague = (eliteLeague, eliteLeague, false);
        _leagueChangedEvent.Alive?.Invoke(league, league, false);
        _eliteLeagueChangedEvent.Alive?.Invoke(eliteLeague, eliteLeague, false);
    }

    /// <summary>Detects changes of league for which the backend has sent no message. The main menu receives them at its next start.</summary>
    private void OnProfileUpdated(KivoPlayerProfile player)
    {
        Follow(ref _league, player.Ranking.LeagueTier);
        Follow(ref _eliteLeague, player.Ranking.EliteLeagueTier);

        static void Follow(ref (int Previous, int Next, bool IsHighest) change, int tier)
        {
            if (change.Next != tier)
                change = (change.Next, tier, false);
        }
    }

    private void OnLeagueChanged(int previousLeague, int nextLeague, bool newHighestLeague, JSONNode shopProfile)
    {
        _league = (previousLeague, nextLeague, newHighestLeague);
        DispatchLeagueChangeEvent(previousLeague, nextLeague, newHighestLeague, shopProfile);
        if (IsInMainMenu)
            _league = (nextLeague, nextLeague, false);
        ReportLeagueChange(previousLeague, nextLeague);
    }

    /// <summary>Moves the player to the new league, and raises the event.</summary>
    private void DispatchLeagueChangeEvent(int previousLeague, int nextLeague, bool newHighestLeague, JSONNode shopProfile)
    {
        if (KivoPlayerProfile.Current?.Ranking is { } ranking)
        {
            ranking.SetLeague(nextLeague);
            // Players who reach the elite league for the first time start in its lowest tier.
            if (
                newHighestLeague
                && Leagues is { Description: { } ladder, Configuration: { } rules }
                && nextLeague == rules.EliteLeagueIndex
            )
                ranking.EnterEliteLeague(ladder.GetEliteLeaguesCount() - 1);
        }
        if (KivoPlayerProfile.Current is { } player)
        {
            // A better league unlocks more slots in the decks.
            if (newHighestLeague)
                GSManager.TryGetInstance?.AddRequest(new GSUpdateDecksRequest(player, null));
            if (shopProfile.Count > 0)
                player.ShopProfile.SetFromJSON(new JSONClass { [Keys.Player.ShopProfile.Value] = shopProfile });
        }
        Utils.InvokeEach(_leagueChangedEvent.Alive, handler => handler(previousLeague, nextLeague, newHighestLeague));
    }

    private void OnEliteLeagueChanged(int previousEliteLeague, int nextEliteLeague, bool newHighestEliteLeague)
    {
        _eliteLeague = (previousEliteLeague, nextEliteLeague, newHighestEliteLeague);
        DispatchEliteLeagueChangeEvent(previousEliteLeague, nextEliteLeague, newHighestEliteLeague);
        if (IsInMainMenu)
            _eliteLeague = (nextEliteLeague, nextEliteLeague, false);
        ReportLeagueChange(previousEliteLeague, nextEliteLeague);
    }

    /// <summary>Moves the player to the new tier of the elite league, and raises the event. Tier 1 is the best. 0 stands for the last tier.</summary>
    private void DispatchEliteLeagueChangeEvent(int previousEliteLeague, int nextEliteLeague, bool newHighestEliteLeague)
    {
        KivoPlayerProfile.Current?.Ranking.SetEliteLeague(
            nextEliteLeague == 0 && Leagues?.Description is { } ladder ? ladder.GetEliteLeaguesCount() - 1 : nextEliteLeague
        );
        Utils.InvokeEach(_eliteLeagueChangedEvent.Alive, handler => handler(previousEliteLeague, nextEliteLeague, newHighestEliteLeague));
    }

    private void OnCurrencyBalanceChanged(Consumable consumable, int delta, int balance)
    {
        if (IsInMainMenu)
        {
            DispatchCurrencyBalanceChangedEvent(consumable, delta, balance, force: false);
            // The event only changes the displayed number. Experience can't be spent.
            if (consumable != Consumable.XP)
                RequestProfile();
        }
        else
        {
            _balanceChangedData = (consumable, delta);
            UpdateWalletOnMap();
        }
    }

    /// <summary>Fetches the new balances for the map, where players can spend them. The main menu fetches them each time it opens.</summary>
    private void UpdateWalletOnMap()
    {
        if (_balanceChangedData is not null && GameManager.TryGetInstance?.CurrentGameMode is global::Map.Map)
            RequestProfile();
    }

    private static void RequestProfile()
    {
        if (KivoPlayerProfile.Current is { } player)
            GSManager.TryGetInstance?.AddRequest(new GSUpdatePlayerProfileRequest(player, null));
    }

    private void OnLevelChanged(
        int level,
        GSMessageHelper.LevelUpGainedValuesHolder gainedValues,
        ConsumablesDictionary consumables,
        List<RewardList> rewardLists
    )
    {
        if (IsInMainMenu)
            DispatchLevelChangedEvent(level, gainedValues, consumables, rewardLists);
        else
            _levelChanges.Enqueue((level, gainedValues, consumables, rewardLists));
        AnalyticsManager.TryGetInstance?.GetService<UserService>()?.LevelUp(IPlayerProfileGameContext.GetAnalyticsPlayerData(), level);
    }

    /// <summary>
    /// Raises the event for a new level. The listener adds the rewards to the player's local data. Without a listener, this data is fetched from the
    /// backend.
    /// </summary>
    private void DispatchLevelChangedEvent(
        int level,
        GSMessageHelper.LevelUpGainedValuesHolder gained,
        ConsumablesDictionary currencies,
        List<RewardList> rewards
    )
    {
        if (_levelChangedEvent.Alive is { } listeners)
            Utils.InvokeEach(listeners, handler => handler(level, gained, currencies, rewards));
        else if (rewards.Count > 0)
            RequestProfile();
    }

    private void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is MenuMode)
            StartRoutine(DispatchMainMenuEvents());
        else
            UpdateWalletOnMap();
    }

    /// <summary>Raises the events that the main menu has missed. The player's leagues were already updated when the changes arrived.</summary>
    private IEnumerator DispatchMainMenuEvents()
    {
        for (float time = Clock.UnscaledFrameTime; time < MAIN_MENU_DISPATCH_DELAY; time += Clock.UnscaledFrameTime)
            yield return null;
        KivoNewsletterSubscribeWidget.TryGetInstance?.TryAskForSubscription(_league.Next);
        Tell(ref _league, _leagueChangedEvent);
        Tell(ref _eliteLeague, _eliteLeagueChangedEvent);
        if (_balanceChangedData is { } change && KivoPlayerProfile.Current is { } player)
        {
            _balanceChangedData = null;
            // The player may have bought something since the change.
            DispatchCurrencyBalanceChangedEvent(
                change.Currency,
                change.Delta,
                (int)player.WalletProfile.GetCurrency(change.Currency),
                force: false
            );
        }
        while (_levelChanges.TryPeek(out var level))
        {
            DispatchLevelChangedEvent(level.Level, level.Gained, level.Currencies, level.Rewards);
            _levelChanges.Dequeue();
        }

        static void Tell(ref (int Previous, int Next, bool IsHighest) change, Listeners<Action<int, int, bool>> listeners)
        {
            (int previous, int next, bool isHighest) = change;
            change = (next, next, false);
            Utils.InvokeEach(listeners.Alive, handler => handler(previous, next, isHighest));
        }
    }

    private static void ReportLeagueChange(int previousLeague, int nextLeague) =>
        AnalyticsManager
            .TryGetInstance?.GetService<UserService>()
            ?.LeagueChanged(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                nextLeague >= previousLeague ? LeagueChange.Down : LeagueChange.Up
            );
}
