/*
 * Checks which AI state the builder creates for a given kind of state settings. A table pairs
 * settings objects with the expected state type, and one loop sends each pair through CreateState.
 * The private settings classes show how the builder treats subclasses that it has no entry of
 * their own for.
 */
using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Kivo.Catalogs.AiSettings;
using Zorvik.Kivo.Race.AI;

namespace Zorvik.Tests.Ai;

public sealed class AiStateTests
{
    private sealed class OtherBlocking(int uniqueID) : KivoBlockingStateSettings(uniqueID);

    /// <summary>
    /// A subclass of the overtaking settings yields the plain driving state, whereas OtherBlocking
    /// still yields the blocking state.
    /// </summary>
    private sealed class OtherOvertaking(int uniqueID) : KivoOvertakingStateSettings(uniqueID);

    /// <summary>
    /// Derives straight from the base class, so no state fits and CreateState has to return null.
    /// </summary>
    private sealed class Unknown(int uniqueID) : FSMStateSettings(uniqueID);

    [Fact]
    public void EachKindOfAiStateSettingsCreatesItsAiState()
    {
        IAiStateMachineBuilder builder = new KivoAiSettingsDescription(3).CreateStateMachineBuilder();
        (FSMStateSettings? Settings, Type? State)[] cases =
        [
            (null, null),
            (new Unknown(1), null),
            (new KivoOvertakingStateSettings(1), typeof(KivoOvertakingState)),
            (new OtherOvertaking(1), typeof(KivoDrivingState)),
            (new KivoBlockingStateSettings(1), typeof(KivoBlockingState)),
            (new OtherBlocking(1), typeof(KivoBlockingState)),
            (new AssistanceStateSettings(1), typeof(KivoAssistanceState)),
            (new KivoStandingStartStateSettings(1), typeof(KivoStandingStartState)),
            (new KivoRollingStartStateSettings(1), typeof(KivoRollingStartState)),
            (new KivoRecoveryStateSettings(1), typeof(KivoRecoveryState)),
            (new FollowNetworkTargetStateSettings(1), typeof(KivoFollowNetworkTargetState)),
            (new OvertakingStateSettings(1), typeof(KivoDrivingState)),
            (new BlockingStateSettings(1), typeof(KivoDrivingState)),
            (new DrivingStateSettings(1), typeof(KivoDrivingState)),
        ];
        foreach ((FSMStateSettings? settings, Type? state) in cases)
        {
            FSMState? made = builder.CreateState(settings, null!, 4);
            Assert.Equal(state, made?.GetType());
            // A state must carry the id passed to CreateState, here 4, not the 1 held by its
            // settings.
            Assert.True(made is null || made.StateId == 4);
        }
    }
}
