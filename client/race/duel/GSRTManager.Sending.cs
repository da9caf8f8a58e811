using System.Diagnostics;
using static Zorvik.Network.GSRTServer;

namespace Zorvik.Network;

// Sends the player's messages; does nothing without a session. The data objects are reused for later messages.
public sealed partial class GSRTManager
{
    private readonly RTData _emptyData = new();
    private readonly RTData _deckData = new();
    private readonly RTData _initialSynchronizationData = new();
    private readonly RTData _repeatedSynchronizationData = new();
    private readonly RTData _sectorData = new();
    private readonly RTData _endRaceData = new();
    private readonly RTData _abandonData = new();

    private readonly long _steadyStart = DateTime.UtcNow.Ticks - DateTime.UnixEpoch.Ticks;
    private readonly long _steadyStamp = Stopwatch.GetTimestamp();

    /// <summary>The time on the clock that both players share, in ticks since 1970.</summary>
    private long SharedTicks => (ZorvikTime.UtcNowInFrame - _baseDateTime).Ticks;

    /// <summary>Ticks since 1970 on a clock that is never adjusted. It measures round trips while the shared clock is being set.</summary>
    private long SteadyTicks => _steadyStart + Stopwatch.GetElapsedTime(_steadyStamp).Ticks;

    public void SendIsReadyToServer() => SendReliableEmtpyPacketToServer(OPCodes.PlayerReady);

    /// <summary>Reports a bad connection to the server, once per session.</summary>
    public void SendBadConnectionToServer()
    {
        if (_backendRTComponent is null || _realTimeSessionInfo is not { } session)
            return;
        if (session.IsPlayingAlone || session.HasBadConnectionBeenSent)
        {
            Logger.LogWarning(nameof(GSRTManager), "No need to send bad connection to the server: playing alone already");
            return;
        }
        SendReliableEmtpyPacketToServer(OPCodes.BadConnection);
        session.HasBadConnectionBeenSent = true;
    }

    public void SendSectorPassedToServer(int playerPeerId, int sectorIndex, long sectorTicks) =>
        SendToServer(
            OPCodes.SectorPassed,
            _sectorData
                .SetInt(DataKeys.PlayerPeerID, playerPeerId)
                .SetInt(DataKeys.SectorIndex, sectorIndex)
                .SetLong(DataKeys.SectorTicks, sectorTicks)
        );

    /// <param name="safetyRating">0 if the message reports that the rival has finished. The next two parameters are then also 0.</param>
    public void SendRaceFinishedToServer(
        int playerPeerId,
        long chronoTicks,
        float safetyRating,
        float raceSafeness,
        float raceDifficultyFactor
    ) =>
        SendToServer(
            OPCodes.RaceFinished,
            _endRaceData
                .SetInt(DataKeys.PlayerPeerID, playerPeerId)
                .SetLong(DataKeys.ChronoTicks, chronoTicks)
                .SetFloat(DataKeys.SafetyRatingValue, safetyRating)
                .SetFloat(DataKeys.RaceSafenessValue, raceSafeness)
                .SetFloat(DataKeys.RaceDifficultyFactor, raceDifficultyFactor)
        );

    /// <summary>Reports that a car has broken down.</summary>
    public void SendRaceAbandonedToServer(int playerPeerId) =>
        SendToServer(OPCodes.RaceAbandoned, _abandonData.SetInt(DataKeys.PlayerPeerID, playerPeerId));

    public void SendRaceQuitToServer(int playerPeerId) => SendReliableEmtpyPacketToServer(OPCodes.PlayerQuit);

    public void SendGiveUpToServer() => SendReliableEmtpyPacketToServer(OPCodes.PlayerGiveUp);

    public void SendDeckSelection(int deckIndex) => SendToServer(OPCodes.DeckSelection, _deckData.SetInt(DataKeys.DeckIndex, deckIndex));

    public void SendDuelRewardAdWatchedToServer() => SendReliableEmtpyPacketToServer(OPCodes.BoostRewardAdWatched);

    public void SendReliableEmtpyPacketToServer(int packetOPCode) => SendToServer(packetOPCode, _emptyData);

    public void SendInitialSynchronizationToServer(int clockIndex)
    {
        if (_realTimeSessionInfo is null)
            return;
        _backendRTComponent?.SendData(
            OPCodes.InitialClockSynchronization,
            _packetDeliveryMode,
            _initialSynchronizationData.SetLong(DataKeys.ClientTime, SteadyTicks),
            TO_SERVER
        );
    }

    public void SendRepeatedSynchronizationToServer(int clockIndex)
    {
        if (_realTimeSessionInfo is not { } session)
            return;
        _backendRTComponent?.SendData(
            OPCodes.RepeatedClockSynchronization,
            _packetDeliveryMode,
            _repeatedSynchronizationData
                .SetLong(DataKeys.PlayerPeerID, session.PeerId)
                .SetLong(DataKeys.ClientTime, SharedTicks)
                .SetInt(DataKeys.ClockIndex, clockIndex),
            TO_SERVER
        );
    }

    /// <summary>Sends bytes to all other players.</summary>
    public void SendBytesArrayToAll(int opCode, byte[] data)
    {
        if (_realTimeSessionInfo is { } session)
            _backendRTComponent?.SendBytes(opCode, _packetDeliveryMode, data, session.OpponentsPeerIds);
    }

    public void SendBytesArrayToPlayer(int opCode, byte[] data, int peerId)
    {
        if (_realTimeSessionInfo is not null)
            _backendRTComponent?.SendBytes(opCode, _packetDeliveryMode, data, [peerId]);
    }

    private void SendToServer(int opCode, RTData data) => _backendRTComponent?.SendData(opCode, DeliveryIntent.RELIABLE, data, TO_SERVER);
}
