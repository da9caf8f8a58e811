using System.Globalization;
using MessageBoard;
using Zorvik.Common.Player;
using Zorvik.Defines;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>Stores runs from world map races, and victories in daily events, on this device until the services have received them.</summary>
public static class PendingRuns
{
    private const string StoredRuns = "UnheardRuns";
    private const string StoredWins = "UnheardWins";

    /// <summary>The dialog for rejected runs.</summary>
    private const string RunRejectedDialog = "CHOOSERACE_RUNREFUSED";

    // The two parts of a stored run: the data for its leaderboard, and the data for its reward.
    private const string FullRunKey = "run";
    private const string Light = "reward";

    /// <summary>The maximum number of stored runs, and of stored victories. The services accept only this many late runs a day.</summary>
    private const int MaxRuns = 20;

    /// <summary>The services don't accept a victory in a daily event after this time.</summary>
    private static readonly TimeSpan _maxWinAge = TimeSpan.FromDays(7);

    /// <summary>IDs of the runs and victories that are being sent, to prevent sending them twice.</summary>
    private static readonly HashSet<string> _idsBeingSent = [];

    static PendingRuns() => GameLoop.Ended += _idsBeingSent.Clear;

    /// <summary>Whether any run or victory is still stored, for example because the connection was lost.</summary>
    public static bool HasAny => StoredPrefsHelper.TryGetString(StoredRuns, out _) || StoredPrefsHelper.TryGetString(StoredWins, out _);

    /// <summary>Whether anything is being sent that has had no response yet.</summary>
    public static bool IsSending => _idsBeingSent.Count > 0;

    /// <summary>Sends a run, and stores it until there is a response.</summary>
    /// <param name="send">Sends the run for its reward and for the leaderboard. Calls one callback for each result.</param>
    public static void Send(
        QuorGhostInfo run,
        Action<QuorGhostUploadResult, List<RewardListRace>?>? rewarded,
        Action<QuorGhostUploadResult>? noted,
        Action<Action<QuorGhostUploadResult, List<RewardListRace>?>, Action<QuorGhostUploadResult>> send
    )
    {
        if (run.Id.Length == 0 && QuorPlayerProgressionHelper.FindProfile() is not null)
            StoreRun(run);
        string id = run.Id;
        _idsBeingSent.Add(id);
        int left = 2;
        bool isHeard = true;
        bool isRefused = false;
        send(
            (result, rewards) =>
            {
                End(result);
                rewarded.Alive?.Invoke(result, rewards);
            },
            result =>
            {
                End(result);
                noted.Alive?.Invoke(result);
            }
        );

        void End(QuorGhostUploadResult result)
        {
            // A rejected run would be rejected again, so it isn't stored any longer.
            isHeard &= result != QuorGhostUploadResult.Failed || run.IsRejected;
            isRefused |= result == QuorGhostUploadResult.EventTerminated || run.IsRejected;
            left--;
            if (left > 0)
                return;
            _idsBeingSent.Remove(id);
            if (isHeard)
                Remove(StoredRuns, id);
            if (isRefused)
            {
                ConfirmDialogManager.TryGetInstance?.QueueDialog(
                    RunRejectedDialog,
                    null,
                    removeCloseButton: false,
                    removeDefaultButton: false,
                    shouldCloseMessageBoardAfterClick: true
                );
            }
        }
    }

    /// <summary>Sends the career's stored runs again, except those that are being sent already.</summary>
    public static void SendAll(QuorPlayerProfile career)
    {
        foreach ((string id, JSONNode? run) in Read(StoredRuns).ToArray())
            if (
                BelongsTo(career, run)
                && !_idsBeingSent.Contains(id)
                && run![FullRunKey] is JSONClass whole
                && run[Light] is JSONClass light
            )
                RequestHelper.Instance.PerformUploadGhost(career, new StoredRun(whole, light) { Id = id }, OnLateReward, null);
    }

    /// <summary>Stores the player's victory in a daily event.</summary>
    public static void StoreWin(int today)
    {
        if (!Read(StoredWins).HasKey($"{today}"))
            Add(StoredWins, $"{today}", new JSONClass { [Keys.Date.Value] = Now() });
    }

    public static bool HasWin(QuorPlayerProfile career, int today) => BelongsTo(career, Read(StoredWins)[$"{today}"]);

    public static void RemoveWin(int today) => Remove(StoredWins, $"{today}");

    /// <param name="send">Sends the victory, and reports whether the services have received it.</param>
    public static void SendWin(int today, Action<Action<bool>> send)
    {
        _idsBeingSent.Add($"{today}");
        send(isHeard =>
        {
            _idsBeingSent.Remove($"{today}");
            if (isHeard)
                RemoveWin(today);
        });
    }

    /// <summary>Returns the daily events whose victories still have to be sent. Removes victories that are too old.</summary>
    public static int[] ListWins(QuorPlayerProfile career)
    {
        List<int> wins = [];
        foreach ((string today, JSONNode? win) in Read(StoredWins).ToArray())
        {
            if (Now().AsLong - win![Keys.Date.Value].AsLong > _maxWinAge.TotalMilliseconds)
                Remove(StoredWins, today);
            else if (BelongsTo(career, win) && !_idsBeingSent.Contains(today))
                wins.Add(int.Parse(today, CultureInfo.InvariantCulture));
        }
        return [.. wins];
    }

    private static void StoreRun(QuorGhostInfo run)
    {
        run.Id = Guid.NewGuid().ToString("N");
        JSONClass whole = run.ToJSONString();
        JSONClass light = run.ToLightJSONString();
        whole[Keys.Date.Value] = light[Keys.Date.Value] = Now();
        Add(StoredRuns, run.Id, new JSONClass { [FullRunKey] = whole, [Light] = light });
    }

    /// <summary>
    /// Fetches the player's balances. The services may already have paid the reward on the first attempt, so the reward isn't added here.
    /// </summary>
    private static void OnLateReward(QuorGhostUploadResult result, List<RewardListRace>? rewards)
    {
        if (result == QuorGhostUploadResult.Success && KivoPlayerProfile.Current is { } player)
            GSManager.TryGetInstance?.AddRequestIfNotInPool(new GSUpdatePlayerProfileRequest(player, null));
    }

    private static JSONNode Now() => JSONNode.Text(new DateTimeOffset(ZorvikTime.UtcNow).ToUnixTimeMilliseconds());

    private static bool BelongsTo(QuorPlayerProfile career, JSONNode? entry) => entry?[Keys.User.Value].AsText == career.AuthLogin;

    private static JSONClass Read(string name) =>
        StoredPrefsHelper.TryGetString(name, out string stored) && JSONNode.Parse(stored) is JSONClass entries ? entries : [];

    private static void Add(string name, string id, JSONClass what)
    {
        JSONClass all = Read(name);
        if (all.Count >= MaxRuns || KivoPlayerProfile.Current is not { } player)
            return;
        what[Keys.User.Value] = player.ServerUID;
        all[id] = what;
        Store(name, all);
    }

    private static void Remove(string name, string id)
    {
        JSONClass all = Read(name);
        if (all.Remove(id))
            Store(name, all);
    }

    private static void Store(string name, JSONClass all)
    {
        if (all.Count == 0)
            StoredPrefsHelper.EmptyString(name);
        else
            StoredPrefsHelper.SetString(name, all.ToString());
        StoredPrefsHelper.Save();
    }

    /// <summary>A run with the data as it was first sent, but without its recording. The services recognise a repeated run by its date.</summary>
    private sealed class StoredRun(JSONClass whole, JSONClass light)
        : QuorGhostInfo(
            "",
            "",
            0,
            0,
            "",
            default,
            0,
            0f,
            null,
            0f,
            0,
            0,
            default,
            autoGenerated: false,
            noInstantRewards: whole[Keys.DailyEvent.Value].AsBool,
            ghostFile: null,
            customInfo: null
        )
    {
        public override JSONClass ToJSONString() => whole;

        public override JSONClass ToLightJSONString() => light;
    }
}
