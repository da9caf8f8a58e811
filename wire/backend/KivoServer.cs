using System.Runtime.CompilerServices;
using Zorvik.Network;

namespace Zorvik.Kivo.Network;

/// <summary>The names of requests, messages and data that the game and its backend share, by domain.</summary>
public partial class KivoServer : Server
{
    /// <summary>Keys that several domains share.</summary>
    public static new partial class Parameters
    {
        public static readonly Parameter Parameter = Server.Parameters.Parameter, Name = Key(), UID = new("UID"), ServerTime = Key(),
            JsonKey = Key(), Value = Key(), Values = Key(), Date = Key(), Type = Key(), Rewards = Key(), ProgressiveRewards = Key(),
            IsRegistered = Key(), Reward = Key(), Consumed = Key(), VIP = new("vip"), VIPSettings = new("vipConfiguration"),
            Leaderboard = Key(), Leaderboards = Key(), Offset = Key(), Count = Key(), Index = Key(), DuelsCount = Key();

        /// <summary>Creates a key. Most keys are their own name with a lower-case first letter.</summary>
        private static Parameter Key([CallerMemberName] string name = "") => new(char.ToLowerInvariant(name[0]) + name[1..]);
    }
}
