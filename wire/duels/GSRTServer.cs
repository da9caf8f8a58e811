namespace Zorvik.Network;

/// <summary>The protocol between the players of a duel and the server: the kinds of messages, and the keys of their values.</summary>
public static class GSRTServer
{
    /// <summary>The server's ID among the peers. Players have positive IDs, AI drivers negative ones.</summary>
    public const int PeerId = 0;

    public static class OPCodes
    {
        // Messages from a player to the server.
        public const int PlayerReady = 1;
        public const int BadConnection = 2;
        public const int SectorPassed = 10;
        public const int RaceFinished = 20;
        public const int RaceAbandoned = 21;
        public const int PlayerQuit = 22;
        public const int PlayerGiveUp = 23;

        /// <summary>The player's deck, which the server forwards to the rival.</summary>
        public const int DeckSelection = 30;
        public const int BoostRewardAdWatched = 40;

        // Messages from the server, and their acknowledgements.
        public const int LoadScene = 100;
        public const int LoadSceneAck = 101;
        public const int SyncClock = 120;
        public const int SyncClockAck = 121;
        public const int StartRace = 130;
        public const int StartRaceAck = 131;
        public const int DisconnectPlayer = 140;
        public const int DisconnectPlayerAck = 141;
        public const int ChangePlayerPeerId = 150;
        public const int ChangePlayerPeerIdAck = 151;

        /// <summary>Bytes from player to player.</summary>
        public const int MultiplayerData = 200;
        public const int SectorData = 210;
        public const int RaceData = 220;
        public const int MainQuestRewards = 230;
        public const int SideQuestRewards = 240;
        public const int BoostRewards = 250;

        // InitialClockSynchronization sets a player's clock, and RepeatedClockSynchronization measures the latency. The server's response has the
        // same code as the request. During the race, the server sends ClockRepeater to request a RepeatedClockSynchronization from each player.
        public const int InitialClockSynchronization = 300;
        public const int RepeatedClockSynchronization = 301;
        public const int ClockRepeater = 310;
    }

    /// <summary>
    /// Keys of the values in messages. A key can have a different meaning in each message. Durations are in ticks of 100 ns, and times are in ticks
    /// since 1970.
    /// </summary>
    public static class DataKeys
    {
        public const uint PlayerPeerID = 1;

        // Clocks.
        public const uint ClientTime = 2;
        public const uint ServerClock = 3;
        public const uint ClockIndex = 4;

        public const uint NewPeerID = 2;

        /// <summary>Sent if the rival has dropped out. The player can't lose any more. Older hosts don't send it.</summary>
        public const uint CannotLose = 3;

        // The race to load. The profiles are a JSON array, the sorted peers a list separated by semicolons.
        public const uint PlayersPublicProfiles = 1;
        public const uint SelectedRaceUID = 2;
        public const uint RandomSeed = 3;
        public const uint SortedPeerIDs = 4;

        public const uint DeckIndex = 1;
        public const uint StartRaceTime = 2;

        // Progress of the race.
        public const uint SectorIndex = 2;
        public const uint SectorTicks = 3;
        public const uint ChronoTicks = 2;
        public const uint SafetyRatingValue = 3;
        public const uint RaceSafenessValue = 4;
        public const uint RaceDifficultyFactor = 5;

        // Rewards.
        public const uint DeltaSkillApplied = 1;
        public const uint KivoTicketsEarned = 2;
        public const uint LootBoxRarity = 3;
        public const uint FinishState = 4;
        public const uint XpEarned = 5;
        public const uint BonusResourcePoints = 6;
        public const uint Sector1ResourcePoints = 1;
        public const uint Sector2ResourcePoints = 2;
        public const uint Sector3ResourcePoints = 3;
    }
}
