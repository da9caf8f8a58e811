using System.Runtime.CompilerServices;
using Zorvik.Network;

namespace Zorvik.Kivo.Network;

/// <summary>The names of requests, messages and data that the game and its backend share, by domain.</summary>
public partial class KivoServer : Server
{
    /// <summary>Keys that several domains share.</summary>
    public static new partial class Parameters
    {
        public static readonly Parameter Parameter = Server.Parameters.Parameter;
        public static readonly Parameter Name = Key();
        public static readonly Parameter UID = new("UID");
        public static readonly Parameter ServerTime = Key();
        public static readonly Parameter JsonKey = Key();
        public static readonly Parameter Value = Key();
        public static readonly Parameter Values = Key();
        public static readonly Parameter Date = Key();
        public static readonly Parameter Type = Key();
        public static readonly Parameter Rewards = Key();
        public static readonly Parameter ProgressiveRewards = Key();
        public static readonly Parameter IsRegistered = Key();
        public static readonly Parameter Reward = Key();
        public static readonly Parameter Consumed = Key();
        public static readonly Parameter VIP = new("vip");
        public static readonly Parameter VIPSettings = new("vipConfiguration");
        public static readonly Parameter Leaderboard = Key();
        public static readonly Parameter Leaderboards = Key();
        public static readonly Parameter Offset = Key();
        public static readonly Parameter Count = Key();
        public static readonly Parameter Index = Key();
        public static readonly Parameter DuelsCount = Key();

        /// <summary>Creates a key. Most keys are their own name with a lower-case first letter.</summary>
        private static Parameter Key([CallerMemberName] string name = "") => new(char.ToLowerInvariant(name[0]) + name[1..]);
    }
}
