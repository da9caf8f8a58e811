/*
 * Hands experiment settings to ABTestingManager as text, through the player's profile, and checks
 * the ratio or flag it derives. The ratios 0.5 and 0 are taken as they are, while negative,
 * non-numeric and overflowing settings give the neutral ratio 1. Read must run before each query,
 * because it sets the context that the query asks about.
 */
using Analytics;
using Purchase;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.Tests.Analytics;

/// <summary>Experiments that change prices for some players.</summary>
public sealed class PriceTestTests : GameTest
{
    /// <summary>
    /// For the flag, just "0" means false; even "much" counts as true.
    /// </summary>
    [Theory]
    [InlineData("0.5", 0.5f, true)]
    [InlineData("0", 0f, false)]
    [InlineData("-2", 1f, true)]
    [InlineData("much", 1f, true)]
    [InlineData("1e99", 1f, true)]
    public void InvalidPriceRatiosOfExperimentsAreIgnored(string setting, float ratio, bool hasFilm)
    {
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        // The component is needed only for its game context, which holds the player, so it is kept
        // from running.
        game.Enabled = false;
        var player = new KivoPlayerProfile();
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = player;
        var tests = new SceneObject("tests").AddComponent<ABTestingManager>();
        int changes = 0;
        tests.EngagementDone += () => changes++;
        Read("DefaultTimePrice");
        Assert.Equal(
            ratio,
            ABTestingManager.GetPriceRatio(
                new TimeUnitDescription { SegregationFlag = { Data = (int)TimeUnitDescription.TimeUnitType.Default } }
            )
        );
        Read("IntroductionVideo");
        Assert.Equal(hasFilm, ABTestingManager.GetBool(ABTestContext.IntroductionVideo));
        // One event is expected for the failed and the successful call together.
        tests.EngagePlayer(player, isSuccess: false);
        tests.EngagePlayer(player, isSuccess: true);
        Assert.Equal(1, changes);

        void Read(string context) =>
            player.ABTestProfile.SetFromJSON(
                new JSONClass
                {
                    [QuorServer.Parameters.Context.Value] = context,
                    [QuorServer.Parameters.Group.Value] = "B",
                    [QuorServer.Parameters.Value.Value] = setting,
                }
            );
    }
}
