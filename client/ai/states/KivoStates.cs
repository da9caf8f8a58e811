/*
 * Declares two driving states that add no behaviour of their own: each hands its constructor
 * arguments to DrivingState and binds the settings type it is configured with.
 */
using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Kivo.Catalogs.AiSettings;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

// The states of the series' drivers.

public sealed class KivoBlockingState(IAiBehaviour aiBehaviour, KivoBlockingStateSettings stateSettings, int stateId)
    : DrivingState<KivoBlockingStateSettings>(aiBehaviour, stateSettings, stateId);

public sealed class KivoFollowNetworkTargetState(IAiBehaviour aiBehaviour, FollowNetworkTargetStateSettings stateSettings, int stateId)
    : DrivingState<FollowNetworkTargetStateSettings>(aiBehaviour, stateSettings, stateId);
