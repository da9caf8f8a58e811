/*
 * Checks the data that describes a race about to be run: its copy of the race, its flags, the
 * number of players and the wear. It also checks how a stored controller mode becomes a touch
 * configuration. Most tests pass null for the race, since they need just one value of
 * `RaceModeData`. The wear depends on a database in the scene, which its test adds halfway
 * through.
 */
using GameSettings;
using QuorProfile;
using RaceData;
using SeasonalContent;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;

namespace Zorvik.Tests.Race;

public sealed class RaceModeDataTests : GameTest
{
    /// <summary>
    /// Runs before each test case. The game manager has to exist, but it is disabled so that it
    /// doesn't run the game.
    /// </summary>
    public RaceModeDataTests() => new SceneObject("game").AddComponent<GameManager>().Enabled = false;

    [Fact]
    public void RaceModeDataChangesItsOwnCopyOfTheRace()
    {
        var race = new KivoRace(7) { LapCount = 3 };
        var data = new RaceModeData(null, race);
        data.Race!.LapCount = 1;
        // The original keeps its three laps. The copy is still a `KivoRace` with ID 7, so copying
        // keeps the type and the identity.
        Assert.Equal((3, 7), (race.LapCount, ((KivoRace)data.Race).UniqueID));
    }

    [Fact]
    public void ParameterStateNeedsAllFlagsOfACombination()
    {
        var data = new RaceModeData(null, null);
        // Both flags are set in new data.
        Assert.True(data.GetParameterState(RaceModeDataParameters.CinematicAutoStart | RaceModeDataParameters.ShoudPlayCinematicMusic));
        data.SetParameterState(RaceModeDataParameters.PracticeMode, true);
        // One flag of the two is set, which isn't enough.
        Assert.False(data.GetParameterState(RaceModeDataParameters.PracticeMode | RaceModeDataParameters.ReadLocalGhost));
        data.SetParameterState(RaceModeDataParameters.PracticeMode, false);
        Assert.False(data.GetParameterState(RaceModeDataParameters.PracticeMode));
    }

    [Theory]
    [InlineData(0, MultiPlayerMode.Count)]
    [InlineData(1, MultiPlayerMode.SinglePlayer)]
    [InlineData(4, MultiPlayerMode.FourPlayers)]
    [InlineData(5, MultiPlayerMode.Count)]
    public void MultiPlayerModeFollowsTheNumberOfVehicles(int players, MultiPlayerMode mode) =>
        Assert.Equal(
            mode,
            new RaceModeData(null, null, playerVehicles: [.. Enumerable.Repeat(new PlayerVehicleData(null), players)]).GetMultiPlayerMode()
        );

    [Fact]
    public void WearComesFromTheSettingsUnlessTheRaceSetsIt()
    {
        // Without a database there is no wear.
        Assert.Equal(0f, new RaceModeData(null, null).GetWearDownPerBlock());
        GameSettingsCatalog settings = DataAsset.Create<GameSettingsCatalog>();
        settings.Description = new GameSettingsDescription(1);
        new SceneObject("database").AddComponent<Database.DatabaseManager>().Catalogs = [settings];
        // Now the default of the settings applies, to new data only.
        Assert.Equal(0.208f, new RaceModeData(null, null).GetWearDownPerBlock());
        // An explicit 0 wins over the settings, so zero must not be taken for "not set".
        Assert.Equal(0f, new RaceModeData(null, null, wearDownPerBlock: 0f).GetWearDownPerBlock());
    }

    [Theory]
    [InlineData(ControllerMode.TiltA, TouchController.Config.AutoAcceleration | TouchController.Config.UseGyro)]
    [InlineData(ControllerMode.HorizontalTiltB, TouchController.Config.UseGyro)]
    [InlineData(ControllerMode.GamePadB, TouchController.Config.AutoAcceleration)]
    [InlineData(ControllerMode.VirtualSteeringWheelManualR, TouchController.Config.None)]
    // An unknown stored value stands for the default.
    [InlineData((ControllerMode)40, TouchController.Config.AutoAcceleration | TouchController.Config.UseGyro)]
    public void ControllerModeDecidesTheTouchConfig(ControllerMode mode, TouchController.Config config)
    {
        Kivo.Player.KivoSettingsProfile settings = new() { ControllerMode = mode };
        // The last letter of a mode doesn't decide this: `HorizontalTiltB` has no automatic
        // acceleration, but `GamePadB` has.
        Assert.Equal(config, new PlayerControls(settings).Config);
        Assert.Equal(AssistancesProfile.Mode.Novice, new PlayerControls(settings).AssistancesMode);
    }
}
