using MessageBoard;
using Purchase;
using Zorvik.GameManagement;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Turns the backend's messages about the player into events for the game.</summary>
public sealed class GSMessageHelper : TrueSingleton<GSMessageHelper>
{
    /// <summary>The research points and decks that the player gains with a new level.</summary>
    public readonly record struct LevelUpGainedValuesHolder(int RndPointsGained, int DecksCountGained);

    private readonly Dictionary<string, Action<JSONNode>> _actions;
    private Listeners<Action<int, int, bool, JSONNode>> _leagueChangedEvent;
    private Listeners<Action<int, int, bool>> _eliteLeagueChangedEvent;
    private Listeners<Action<Consumable, int, int>> _currencyBalanceChangedEvent;
    private Listeners<Action<int, LevelUpGainedValuesHolder, ConsumablesDictionary, List<RewardList>>> _levelChangedEvent;

    public GSMessageHelper() =>
        _actions = new Dictionary<string, Action<JSONNode>>
        {
            [Keys.Ranking.LeagueChangedExtensionCode.Value] = LeagueChangedMessage,
            [Keys.Ranking.EliteLeagueChangedExtensionCode.Value] = EliteLeagueChangedMessage,
            [Keys.Wallet.CurrencyBalanceChangedExtensionCode.Value] = CurrencyBalanceChangedMessage,
            [Keys.Login.MaintenanceTriggerExtensionCode.Value] = static _ =>
                GameManager
                    .TryGetInstance?.GetGameContext<IErrorGameContext>()
                    ?.RaiseError(NetworkError.NetworkErrorType.ServerMaintenance, replaceIfAny: false),
            [Keys.Experience.LevelChangedExtensionCode.Value] = LevelUpMessage,
            [Keys.RnD.DecksResetExtensionCode.Value] = static _ =>
                ConfirmDialogManager.TryGetInstance?.QueueDialog(
                    "RND_DECKRESET",
                    null,
                    removeCloseButton: false,
                    removeDefaultButton: false,
                    shouldCloseMessageBoardAfterClick: true
                ),
        };

    /// <summary>Raised with the previous league, the new league, whether this is the player's highest league so far, and the updated shop.</summary>
    public event Action<int, int, bool, JSONNode> LeagueChangedEvent
    {
        add => _leagueChangedEvent.Add(value);
        remove => _leagueChangedEvent.Remove(value);
    }

    /// <summary>Raised with the previous league, the new league, and whether this is the player's highest league so far.</summary>
    public event Action<int, int, bool> EliteLeagueChangedEvent
    {
        add => _eliteLeagueChangedEvent.Add(value);
        remove => _eliteLeagueChangedEvent.Remove(value);
    }

    /// <summary>Raised with a currency, the change, and the new balance.</summary>
    public event Action<Consumable, int, int> CurrencyBalanceChangedEvent
    {
        add => _currencyBalanceChangedEvent.Add(value);
        remove => _currencyBalanceChangedEvent.Remove(value);
    }

    /// <summary>Raised with the player's new level, the gains for research, the currencies and the rewards.</summary>
    public event Action<int, LevelUpGainedValuesHolder, ConsumablesDictionary, List<RewardList>> LevelChangedEvent
    {
        add => _levelChangedEvent.Add(value);
        remove => _levelChangedEvent.Remove(value);
    }

    public void OnMessageReceived(string extensionCode, JSONNode data)
    {
        if (_actions.TryGetValue(extensionCode, out Action<JSONNode>? action))
            action(data);
        else
            Logger.LogError(nameof(GSMessageHelper), $"Extension code \"{extensionCode}\" not recognized.");
    }

    private static bool HasKeys(JSONNode data, string kind, params ReadOnlySpan<Server.Parameter> keys)
    {
        foreach (Server.Parameter key in keys)
        {
            if (data.HasKey(key.Value))
                continue;
            Logger.LogError(nameof(GSMessageHelper), $"{kind} data is incorrect : \n{data}");
            return false;
        }
        return true;
    }

    private void LeagueChangedMessage(JSONNode data)
    {
        bool isComplete = HasKeys(
            data,
            "League changed",
            Keys.Ranking.PreviousLeagueTier,
            Keys.Ranking.NextLeagueTier,
            Keys.Ranking.NewHighestLeague,
            Keys.Player.ShopProfile
        );
        if (!isComplete)
            return;
        int next = data[Keys.Ranking.NextLeagueTier.Value].AsInt;
        Logger.LogWarning(nameof(GSMessageHelper), $"League changed to : {next}");
        _leagueChangedEvent.Alive?.Invoke(
            data[Keys.Ranking.PreviousLeagueTier.Value].AsInt,
            next,
            data[Keys.Ranking.NewHighestLeague.Value].AsBool,
            data[Keys.Player.ShopProfile.Value]!
        );
    }

    private void EliteLeagueChangedMessage(JSONNode data)
    {
        if (!HasKeys(data, "League changed", Keys.Ranking.PreviousLeagueTier, Keys.Ranking.NextLeagueTier, Keys.Ranking.NewHighestLeague))
            return;
        _eliteLeagueChangedEvent.Alive?.Invoke(
            data[Keys.Ranking.PreviousLeagueTier.Value].AsInt,
            data[Keys.Ranking.NextLeagueTier.Value].AsInt,
            data[Keys.Ranking.NewHighestLeague.Value].AsBool
        );
    }

    /// <summary>Handles a change of the player's balances. Reports only the first currency.</summary>
    private void CurrencyBalanceChangedMessage(JSONNode data)
    {
        (Server.Parameter Key, Consumable Currency)[] currencies =
        [
            (Keys.Wallet.KivoTickets, Consumable.KivoTicket),
            (Keys.Wallet.ResourcePoints, Consumable.ResourcePoint),
            (Keys.Wallet.XP, Consumable.XP),
        ];
        (Server.Parameter? key, Consumable currency) = Array.Find(currencies, each => data.HasKey(each.Key.Value));
        if (!HasKeys(data, "Currency balanced changed", Keys.Wallet.Balance, key ?? Keys.Wallet.KivoTickets))
            return;
        int amount = data[key!.Value].AsInt;
        if (amount != 0)
            _currencyBalanceChangedEvent.Alive?.Invoke(currency, amount, data[Keys.Wallet.Balance.Value].AsInt);
    }

    private void LevelUpMessage(JSONNode data)
    {
        if (!HasKeys(data, "Level changed", Keys.Experience.Level, Keys.RnD.RndPoints, Keys.RnD.DeckCount, Keys.Rewards))
            return;
        var currencies = new ConsumablesDictionary();
        List<RewardList> rewards = [];
        foreach (JSONNode? entry in data[Keys.Rewards.Value].AsArray)
        {
            if (entry is null || RewardListFactory.InstantiateFromJson(entry) is not { } list || !list.SetFromJSON(entry))
            {
                Logger.LogWarning(nameof(GSMessageHelper), "Unable to get a RewardList from the response JSON");
                continue;
            }
            rewards.Add(list);
            currencies.BankConsumables(list.Rewards);
        }
        _levelChangedEvent.Alive?.Invoke(
            data[Keys.Experience.Level.Value].AsInt,
            new LevelUpGainedValuesHolder(data[Keys.RnD.RndPoints.Value].AsInt, data[Keys.RnD.DeckCount.Value].AsInt),
            currencies,
            rewards
        );
    }
}
