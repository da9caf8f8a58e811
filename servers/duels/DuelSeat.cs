using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>How a player's race has ended, with the numbers that the game knows.</summary>
internal enum DuelFinish
{
    RaceComplete = 0,
    Timeout = 1,
    PlayerGaveUp = 2,
    CarBroken = 3,
    Drop = 4,
    RageQuit = 5,
}

/// <summary>How far a car has come. Ticks of 100 ns; 0 is not yet, a negative number never.</summary>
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

    /// <summary>The player's game can be reached.</summary>
    public bool IsConnected { get; set; }
    public DateTimeOffset DisconnectedSince { get; set; }

    /// <summary>When the player's game has said something last.</summary>
    public DateTimeOffset LastReceived { get; set; }

    /// <summary>The player's game is in one program with these services: no line lies between them.</summary>
    public bool IsOwn { get; set; }

    /// <summary>The connection stays on this machine. A message over it doesn't prove that the network works.</summary>
    public bool IsLocal { get; set; }

    /// <summary>Returns whether these services have lost the network over which the player came. Null unless the connection has broken.</summary>
    public Func<bool>? IsCutOff { get; set; }
    public bool IsReady { get; private set; }

    /// <summary>Hears that the player lets nobody wait on purpose: his game has loaded the race, his line has broken, or his rival has left.</summary>
    public Action? ClearMissed { get; init; }

    public DuelTimes OwnTimes { get; } = new();

    /// <summary>None when the rival's car is driven by this player's game.</summary>
    public DuelSeat? Rival { get; set; }

    /// <summary>The rival who has left. This player's game drives his car on.</summary>
    public DuelSeat? Left { get; set; }

    /// <summary>The player whom this one has met, wherever he is now.</summary>
    public DuelSeat? Opponent => Rival ?? Left;

    /// <summary>This player has left before the race. Whoever drives his car in his place is as strong as any driver without a player.</summary>
    public bool IsReplacedByAI { get; set; }

    /// <summary>Of two who don't arrive only the first to be out has lost, and nobody loses to a car whose player has left.</summary>
    public bool CannotLose => Opponent is { Finish: not (null or DuelFinish.RaceComplete) } opponent
        && (Finish is null or DuelFinish.RaceComplete || opponent.FinishTime < FinishTime);

    /// <summary>Times of the rival's car as this player's game drives it. As long as he is there his own count.</summary>
    public DuelTimes SubstituteTimes { get; set; } = new();

    public DuelTimes RivalTimes => Rival?.OwnTimes ?? SubstituteTimes;

    /// <summary>The number of the rival's car, as this player's game knows it.</summary>
    public int RivalPeerId => Rival?.PeerId ?? -peerId;

    /// <summary>Set when nothing more can happen to the player's own car.</summary>
    public DuelFinish? Finish { get; set; }
    public DateTimeOffset FinishTime { get; set; }

    /// <summary>The rival had arrived when this player was heard last.</summary>
    public bool IsBeaten => RivalTimes.Chrono > 0 && !(Rival?.FinishTime > LastReceived);

    /// <summary>How fairly the player has driven, from 0 to 1, as the game has judged.</summary>
    public float Safeness { get; set; }

    /// <summary>Waits at the end of a race of the tutorial.</summary>
    public DuelBox? Box { get; init; }

    /// <summary>Bytes that have gone on to the rival since that time.</summary>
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
