/*
 * Links the AI settings to the states that run them: the description hands out a builder, which
 * picks a state class by the type of the settings it gets. A new settings type needs its own case
 * there, or it gets the state of a base type or none.
 */
using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Kivo.Race.AI;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Catalogs.AiSettings;

/// <summary>The settings of all AI drivers. Provides the builder for the drivers' states.</summary>
public sealed class KivoAiSettingsDescription : AiSettingsDescription
{
    public KivoAiSettingsDescription() { }

    public KivoAiSettingsDescription(int uniqueID)
        : base(uniqueID) { }

    public override IAiStateMachineBuilder CreateStateMachineBuilder() => new KivoAiStateMachineBuilder();
}

/// <summary>Creates the states of AI drivers from their settings.</summary>
public sealed class KivoAiStateMachineBuilder : IAiStateMachineBuilder
{
    /// <summary>
    /// Cases are tried from top to bottom, so `DrivingStateSettings`, the broadest fallback, stays
    /// last. Null settings match no type and give null, as do unknown ones.
    /// </summary>
    public override FSMState? CreateState(FSMStateSettings? stateSettings, IAiBehaviour aiBehaviour, int stateId) =>
        stateSettings switch
        {
            KivoOvertakingStateSettings own when IsExactly(own) => new KivoOvertakingState(aiBehaviour, own, stateId),
            KivoBlockingStateSettings own => new KivoBlockingState(aiBehaviour, own, stateId),
            AssistanceStateSettings own => new KivoAssistanceState(aiBehaviour, own, stateId),
            KivoStandingStartStateSettings own when IsExactly(own) => new KivoStandingStartState(aiBehaviour, own, stateId),
            KivoRollingStartStateSettings own when IsExactly(own) => new KivoRollingStartState(aiBehaviour, own, stateId),
            KivoRecoveryStateSettings own when IsExactly(own) => new KivoRecoveryState(aiBehaviour, own, stateId),
            FollowNetworkTargetStateSettings own => new KivoFollowNetworkTargetState(aiBehaviour, own, stateId),
            DrivingStateSettings own => new KivoDrivingState(aiBehaviour, own, stateId),
            _ => null,
        };

    /// <summary>
    /// True only for the type itself: an instance of a class derived from
    /// `KivoRecoveryStateSettings` fails the check and goes on to the later cases.
    /// </summary>
    private static bool IsExactly<T>(T settings)
        where T : FSMStateSettings
    {
        return settings.GetType() == typeof(T);
    }
}
