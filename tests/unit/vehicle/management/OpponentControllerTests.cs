/*
 * Checks how a rival changes between normal driving, pursuit and waiting, and how strongly it then
 * drives. FindState picks the new state from the old one and the distance, and
 * ComputeBehaviourRatio turns that state into a ratio. Separate begin and finish distances keep a
 * rival from switching back and forth at one limit.
 */
using Zorvik.AI;

namespace Zorvik.Tests.Vehicle;

public sealed class OpponentControllerTests
{
    private static readonly RacingBehaviourProfile _behaviour = new(1)
    {
        _pursuitBeginDistance = -50f,
        _pursuitFinishDistance = -20f,
        _pursuitMaxLerpDistance = -100f,
        _waitBeginDistance = 50f,
        _waitFinishDistance = 30f,
        _waitMaxLerpDistance = 150f,
    };

    private static readonly AiSetup _setup = new(
        worstRatio: 0.8f,
        bestRatio: 1.2f,
        assistancesRatio: 0.9f,
        waitRatio: 0.6f,
        pursuitRatio: 1.4f,
        0,
        0
    );

    /// <summary>Distances are in metres ahead of the player. A ratio of 1 is the rival's usual performance.</summary>
    [Theory]
    [InlineData(AiState.Normal, -60f, AiState.Pursuit, 1.2f)]
    [InlineData(AiState.Pursuit, -10f, AiState.Normal, 1f)]
    [InlineData(AiState.Pursuit, -400f, AiState.Pursuit, 1.4f)]
    [InlineData(AiState.Pursuit, 60f, AiState.Wait, 0.96f)]
    [InlineData(AiState.Wait, 30f, AiState.Wait, 1f)]
    [InlineData(AiState.Wait, 29f, AiState.Normal, 1f)]
    [InlineData(AiState.Normal, 100f, AiState.Wait, 0.8f)]
    public void RivalsSlowDownAheadOfThePlayerAndSpeedUpBehind(AiState before, float distance, AiState state, float ratio)
    {
        Assert.Equal(state, OpponentController.FindState(before, _behaviour, distance));
        // Pursuit is interpolated from -20 m to -100 m: at -60 m it is halfway from 1 to 1.4,
        // which is 1.2, and at -400 m it stays at 1.4. Waiting is interpolated from 50 m to 150 m:
        // 60 m is a tenth of the way from 1 to 0.6, which is 0.96.
        Assert.Equal(ratio, OpponentController.ComputeBehaviourRatio(state, _behaviour, _setup, distance), 0.001f);
    }
}
