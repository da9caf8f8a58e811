using System.Globalization;
using MessageBoard;
using Zorvik.Common.Player;
using Zorvik.Defines;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>
/// What was driven on the world map waits on this device until the services have heard of it and paid: the line may break at the finish, or the game
/// end there.
/// </summary>
public static class PendingRuns
{
    private const string StoredRuns = "UnheardRuns", StoredWins = "UnheardWins";

    /// <summary>What the player is told then.</summary>
    private const string RunRejectedDialog = "CHOOSERACE_RUNREFUSED";

    // Two parts of a stored run: what its board is told, and what its reward depends on.
    private const string FullRunKey = "run", Light = "reward";

    /// <summary>Who is away for long comes back to a new day.</summary>
    private const int MaxRuns = 20;

    /// <summary>After it the services don't take a win of the day any more.</summary>
    private static readonly TimeSpan _maxWinAge = TimeSpan.FromDays(7);

    /// <summary>Nobody needs to tell these once more.</summary>
    private static readonly HashSet<string> _idsBeingSent = [];

    static PendingRuns() => GameLoop.Ended += _idsBeingSent.Clear;

    /// <summary>Something is left of a broken line or an earlier launch.</summary>
    public static bool HasAny => StoredPrefsHelper.TryGetString(StoredRuns, out _) || StoredPrefsHelper.TryGetString(StoredWins, out _);

    /// <summary>Some of it is being told, and nobody has answered yet.</summary>
    public static bool IsSending => _idsBeingSent.Count > 0;

    /// <summary>Whoever has never opened the map has nothing that could wait.</summary>
    /// <param name="send">Asks for both, the reward and the place on the board, and says how each has ended.</param>
    public static void Send(QuorGhostInfo run, Action<QuorGhostUploadResult, List<RewardListRace>?>? rewarded, Action<QuorGhostUploadResult>? noted,
        Action<Action<QuorGhostUploadResult, List<RewardListRace>?>, Action<QuorGhostUploadResult>> send)
    {
        if (run.Id.Length == 0 && QuorPlayerProgressionHelper.FindProfile() is not null) StoreRun(run);
        string id = run.Id;
        _idsBeingSent.Add(id);
        int left = 2;
        bool isHeard = true, isRefused = false;
        send((result, rewards) =>
        {
            End(result);
            rewarded.Alive?.Invoke(result, rewards);
        }, result =>
        {
            End(result);
            noted.Alive?.Invoke(result);
        });

        void End(QuorGhostUploadResult result)
        {
            // What the services don't believe they won't believe later.
            isHeard &= result != QuorGhostUploadResult.Failed || run.IsRejected;
            isRefused |= result == QuorGhostUploadResult.EventTerminated || run.IsRejected;
            if (--left > 0) return;
            _idsBeingSent.Remove(id);
            if (isHeard) Remove(StoredRuns, id);
            if (isRefused) ConfirmDialogManager.TryGetInstance?.QueueDialog(RunRejectedDialog, null, removeCloseButton: false, removeDefaultButton: false, shouldCloseMessageBoardAfterClick: true);
        }
    }

    /// <summary>Tells once more what nobody has answered to.</summary>
    public static void SendAll(QuorPlayerProfile career)
    {
        foreach ((string id, JSONNode? kept) in Read(StoredRuns).ToArray())
            if (BelongsTo(career, kept) && !_idsBeingSent.Contains(id) && kept![FullRunKey] is JSONClass whole && kept[Light] is JSONClass light)
                RequestHelper.Instance.PerformUploadGhost(career, new StoredRun(whole, light) { Id = id }, OnLateReward, null);
    }

    /// <summary>The player has won an event of the day.</summary>
    public static void StoreWin(int today)
    {
        if (!Read(StoredWins).HasKey($"{today}")) Add(StoredWins, $"{today}", new JSONClass { [Keys.Date.Value] = Now() });
    }

    public static bool HasWin(QuorPlayerProfile career, int today) => BelongsTo(career, Read(StoredWins)[$"{today}"]);

    public static void RemoveWin(int today) => Remove(StoredWins, $"{today}");

    /// <param name="send">Tells how a try has ended, and says whether the services have heard of it.</param>
    public static void SendWin(int today, Action<Action<bool>> send)
    {
        _idsBeingSent.Add($"{today}");
        send(isHeard =>
        {
            _idsBeingSent.Remove($"{today}");
            if (isHeard) RemoveWin(today);
        });
    }

    /// <summary>The events that the player has won without anybody having heard of it.</summary>
    public static int[] ListWins(QuorPlayerProfile career)
    {
        List<int> wins = [];
        foreach ((string today, JSONNode? kept) in Read(StoredWins).ToArray())
        {
            if (Now().AsLong - kept![Keys.Date.Value].AsLong > _maxWinAge.TotalMilliseconds) Remove(StoredWins, today);
            else if (BelongsTo(career, kept) && !_idsBeingSent.Contains(today)) wins.Add(int.Parse(today, CultureInfo.InvariantCulture));
        }
        return [.. wins];
    }

    private static void StoreRun(QuorGhostInfo run)
    {
        run.Id = Guid.NewGuid().ToString("N");
        JSONClass whole = run.ToJSONString(), light = run.ToLightJSONString();
        whole[Keys.Date.Value] = light[Keys.Date.Value] = Now();
        Add(StoredRuns, run.Id, new JSONClass { [FullRunKey] = whole, [Light] = light });
    }

    /// <summary>Perhaps it was paid at the first time: the services know by its date, and what the player has now.</summary>
    private static void OnLateReward(QuorGhostUploadResult result, List<RewardListRace>? rewards)
    {
        if (result == QuorGhostUploadResult.Success && KivoPlayerProfile.Current is { } player) GSManager.TryGetInstance?.AddRequestIfNotInPool(new GSUpdatePlayerProfileRequest(player, null));
    }

    private static JSONNode Now() => JSONNode.Text(new DateTimeOffset(ZorvikTime.UtcNow).ToUnixTimeMilliseconds());

    private static bool BelongsTo(QuorPlayerProfile career, JSONNode? kept) => kept?[Keys.User.Value].AsText == career.AuthLogin;

    private static JSONClass Read(string name) => StoredPrefsHelper.TryGetString(name, out string stored) && JSONNode.Parse(stored) is JSONClass kept ? kept : [];

    private static void Add(string name, string id, JSONClass what)
    {
        JSONClass all = Read(name);
        if (all.Count >= MaxRuns || KivoPlayerProfile.Current is not { } player) return;
        what[Keys.User.Value] = player.ServerUID;
        all[id] = what;
        Store(name, all);
    }

    private static void Remove(string name, string id)
    {
        JSONClass all = Read(name);
        if (all.Remove(id)) Store(name, all);
    }

    private static void Store(string name, JSONClass all)
    {
        if (all.Count == 0) StoredPrefsHelper.EmptyString(name);
        else StoredPrefsHelper.SetString(name, all.ToString());
        StoredPrefsHelper.Save();
    }

    /// <summary>As it was told when it was driven. Its recording is gone.</summary>
    private sealed class StoredRun(JSONClass whole, JSONClass light) : QuorGhostInfo("", "", 0, 0, "", default, 0, 0f, null, 0f, 0, 0, default, autoGenerated: false,
        noInstantRewards: whole[Keys.DailyEvent.Value].AsBool, ghostFile: null, customInfo: null)
    {
        public override JSONClass ToJSONString() => whole;
        public override JSONClass ToLightJSONString() => light;
    }
}
