using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>How a player's race has ended. The numbers are those of the game.</summary>
internal enum DuelFinish
{
    RaceComplete = 0,
    Timeout = 1,
    PlayerGaveUp = 2,
    CarBroken = 3,
    Drop = 4,
    RageQuit = 5,
}

/// <summary>A car's sector and race times, in ticks of 100 ns. 0 if the car hasn't finished yet, negative if it never will.</summary>
internal sealed class DuelTimes
{
    public const int SectorCount = 3;

    public long[] Sectors { get; private init; } = new long[SectorCount];
    public long Chrono { get; set; }
    public bool IsOver => Chrono != 0;

    public DuelTimes Copy() => new() { Sectors = [.. Sectors], Chrono = Chrono };
}

/// <summary>A player in a duel, and the car against which this player races.</summary>
internal sealed class DuelSeat(int peerId, string account, JsonObject profile)
{
    public int PeerId => peerId;
    public string Account => account;
    public JsonObject Profile => profile;

    public bool IsConnected { get; set; }
    public DateTimeOffset DisconnectedSince { get; set; }

    /// <summary>When the last message of the player's game arrived.</summary>
    public DateTimeOffset LastReceived { get; set; }

    /// <summary>Whether the player's game runs in the same process as these services.</summary>
    public bool IsOwn { get; set; }

    /// <summary>Whether the connection stays on this machine. Messages over it don't prove that the network works.</summary>
    public bool IsLocal { get; set; }

    /// <summary>Returns whether this machine has lost its network. Null unless the connection has broken.</summary>
    public Func<bool>? IsCutOff { get; set; }
    public bool IsReady { get; private set; }

    /// <summary>Resets the number of duels that the player has missed in a row. Null if the rival was an AI from the start.</summary>
    public Action? ClearMissed { get; init; }

    public DuelTimes OwnTimes { get; } = new();

    /// <summary>The other player, or null if this player's game drives the rival's car.</summary>
    public DuelSeat? Rival { get; set; }

    /// <summary>The rival who has left, or null. This player's game now drives the rival's car.</summary>
    public DuelSeat? FormerRival { get; set; }

    /// <summary>The other player, even one who has left the race. Null if the rival was an AI from the start.</summary>
    public DuelSeat? Opponent => Rival ?? FormerRival;

    /// <summary>Whether this player left before the race. For the rival's cups, this player then counts as an AI.</summary>
    public bool HasLeftBeforeRace { get; set; }

    /// <summary>Whether the player can't lose, because the opponent dropped out of the race first.</summary>
    public bool CannotLose =>
        Opponent is { Finish: not (null or DuelFinish.RaceComplete) } opponent
        && (Finish is null or DuelFinish.RaceComplete || opponent.FinishTime < FinishTime);

    /// <summary>Times of the rival's car in this player's game. They only count if the rival is an AI or has left the race.</summary>
    public DuelTimes SubstituteTimes { get; set; } = new();

    public DuelTimes RivalTimes => Rival?.OwnTimes ?? SubstituteTimes;

    /// <summary>The ID of the rival's car in this player's game.</summary>
    public int RivalPeerId => Rival?.PeerId ?? -peerId;

    /// <summary>How the player's race has ended. Null while the player is still racing.</summary>
    public DuelFinish? Finish { get; set; }
    public DateTimeOffset FinishTime { get; set; }

    /// <summary>Whether the rival had finished when this player's last message arrived.</summary>
    public bool IsBeaten => RivalTimes.Chrono > 0 && !(Rival?.FinishTime > LastReceived);

    /// <summary>How fairly the player has driven, from 0 to 1, as judged by the game.</summary>
    public float Safeness { get; set; }

    /// <summary>The reward at the end of a tutorial race.</summary>
    public DuelBox? Box { get; init; }

    /// <summary>Bytes that were relayed to the rival since <see cref="RelayedSince"/>.</summary>
    public int RelayedBytes { get; set; }
    public DateTimeOffset RelayedSince { get; set; }

    public bool HasResult { get; set; }

    public void SetReady()
    {
        IsReady = true;
        ClearMissed?.Invoke();
    }

    public DuelRewards? Rewards { get; set; }
}
