using static GameManager;

namespace Zorvik.Tests.Game;

public sealed class GameModeStackTests : GameFlowTest
{
    [Fact]
    public void GameModesStartAndStopInTheOrderOfTheStack()
    {
        var heard = new List<string>();
        Manager.GameModeStarted += mode => heard.Add($"+{mode.Name}");
        Manager.GameModeStopped += mode => heard.Add($"-{mode.Name}");
        Manager.StartGame();
        AwaitMode(DunvikGameModes.EULA, Start);

        Manager.PushGameMode(Race, DunvikGameModes.RaceDebug);
        Assert.Null(Manager.CurrentGameMode);
        AwaitMode(DunvikGameModes.RaceDebug, Race);
        Assert.False(LevelManager.Instance.IsLevelLoaded(Start));
        Manager.ReplaceGameMode(Menu, DunvikGameModes.SavegameExplanatory);
        AwaitMode(DunvikGameModes.SavegameExplanatory, Menu);
        Assert.Equal(DunvikGameModes.RaceDebug, Manager.OldGameModeType);

        Manager.PopCurrentGameMode();
        AwaitMode(DunvikGameModes.EULA, Start);
        Assert.Single(Manager.StackedGameModes);
        // Leaving the last mode starts the game's first mode again.
        Manager.PopCurrentGameMode();
        AwaitMode(DunvikGameModes.EULA, Start);
        Assert.Equal(["+Begin", "-Begin", "+Circuit", "-Circuit", "+Menu", "-Menu", "+Begin", "-Begin", "+Begin"], heard);
    }

    [Fact]
    public void PoppingToAModeKeepsItsDataOrStartsItAnew()
    {
        Manager.StartGame();
        AwaitMode(DunvikGameModes.EULA, Start);
        Manager.PushGameMode(Race, DunvikGameModes.RaceDebug);
        AwaitMode(DunvikGameModes.RaceDebug, Race);
        Manager.PushGameMode(Menu, DunvikGameModes.SavegameExplanatory);
        AwaitMode(DunvikGameModes.SavegameExplanatory, Menu);
        GameModeRuntimeData race = Manager.GetStackedGameModeOfType(DunvikGameModes.RaceDebug)!;

        Manager.PopToSpecificMode(Race, DunvikGameModes.RaceDebug);
        AwaitMode(DunvikGameModes.RaceDebug, Race);
        Assert.Same(race, Manager.StackedGameModes[0]);
        Manager.PopToSpecificMode(Menu, DunvikGameModes.SavegameExplanatory);
        AwaitMode(DunvikGameModes.SavegameExplanatory, Menu);
        Assert.Single(Manager.StackedGameModes);
    }

    [Fact]
    public void OnlyTheNewerOfTwoLoadsStartsItsGameMode()
    {
        var started = new List<string>();
        Manager.GameModeStarted += mode => started.Add(mode.Name);
        Manager.StartGame();
        StepFrames(30);
        Manager.PushGameMode(Race, DunvikGameModes.RaceDebug);
        AwaitMode(DunvikGameModes.RaceDebug, Race);
        StepFrames(120);
        Assert.Equal([Race], started);
        Assert.Equal(2, Manager.StackedGameModes.Length);
    }

    [Fact]
    public void GameModeLeftDuringItsPreparationNeverStarts()
    {
        Manager.StartGame();
        AwaitMode(DunvikGameModes.EULA, Start);
        for (int frames = 0; frames < 4; frames++)
        {
            Manager.PushGameMode(Race, DunvikGameModes.RaceDebug);
            Await(() => Manager.CurrentGameMode is not null);
            StepFrames(frames);
            Manager.PopCurrentGameMode();
            StepFrames(1);
            Assert.Null(Manager.CurrentGameMode);
            AwaitMode(DunvikGameModes.EULA, Start);
        }
    }

    [Fact]
    public void GameModeStartsEvenIfItsPreparationFails()
    {
        Manager.PushGameMode(Failing, DunvikGameModes.Checkpoint);
        AwaitMode(DunvikGameModes.Checkpoint, Failing);
        ExpectError("no car");
        ClearErrors();
    }

    [Fact]
    public void FailingListenersDoNotBlockTheNextGameMode()
    {
        var stopped = new List<string>();
        Manager.GameModeStopped += static mode =>
        {
            if (mode.Name == Start)
                throw new InvalidOperationException("listener");
        };
        Manager.GameModeStopped += mode => stopped.Add(mode.Name);
        Manager.GameStartAsked += static () => throw new InvalidOperationException("no start");
        Manager.GameModeLoadingStartedEvent += static mode => throw new InvalidOperationException("no load");
        Manager.StartGame();
        AwaitMode(DunvikGameModes.EULA, Start);
        ExpectError("no start");
        ExpectError("no load");
        Manager.CurrentGameMode!.GameModeStateChanged += static state => throw new InvalidOperationException($"{state}");
        Manager.PushGameMode(Race, DunvikGameModes.RaceDebug);
        AwaitMode(DunvikGameModes.RaceDebug, Race);
        Assert.Equal([Start], stopped);
        ExpectError("listener");
        ClearErrors();
    }

    [Fact]
    public void AnotherGameModeCanStartAfterAMissingLevel()
    {
        Manager.PushGameMode(Missing, DunvikGameModes.RaceDebug);
        Await(() => Manager.CurrentGameLoopState == GameLoopState.Running);
        Assert.Null(Manager.CurrentGameMode);
        ExpectError(Missing);
        ClearErrors();
        Manager.ReplaceGameMode(Race, DunvikGameModes.RaceDebug);
        AwaitMode(DunvikGameModes.RaceDebug, Race);
    }

    [Fact]
    public void SecondStartOfTheGameIsRefused()
    {
        Manager.StartGame();
        Manager.StartGame();
        ExpectError("Cannot Start Game, as it appears already started !");
        AwaitMode(DunvikGameModes.EULA, Start);
        Assert.Single(Manager.StackedGameModes);
    }

    [Theory]
    [InlineData(10)]
    [InlineData(65)]
    [InlineData(200)]
    public void AllGameModesCanBePoppedWhileOneLoads(int frames)
    {
        Manager.StartGame();
        AwaitMode(DunvikGameModes.EULA, Start);
        Manager.PushGameMode(Race, DunvikGameModes.RaceDebug);
        StepFrames(frames);
        Manager.PopAllModes();
        Assert.Empty(Manager.StackedGameModes);
        AwaitMode(DunvikGameModes.EULA, Start);
        Assert.Single(Manager.StackedGameModes);
        // The level that was abandoned while loading may have logged errors.
        ClearErrors();
    }

    [Fact]
    public void FailingGameContextDoesNotStopTheOthers()
    {
        var other = new CountingContext(Manager);
        Manager._gameContexts.AddRange([new BrokenContext(Manager), other]);
        StepFrames(3);
        GameLoop.Quit();
        GameLoop.Stop();
        Assert.Equal((3, 1), (other.Updates, other.Quits));
        Assert.True(Errors.Count >= 4);
        ClearErrors();
    }

    [Fact]
    public void EachPauseNeedsItsOwnResume()
    {
        var pauses = new List<bool>();
        Manager.GamePausedEvent += pauses.Add;
        Manager.StartGame();
        AwaitMode(DunvikGameModes.EULA, Start);
        StepFrames(2);
        Manager.PauseGame();
        Manager.PauseGame();
        StepFrames(2);
        Manager.ResumeGame();
        StepFrames(2);
        Assert.Equal(GameLoopState.Paused, Manager.CurrentGameLoopState);
        Manager.ResumeGame();
        StepFrames(2);
        Assert.Equal(GameLoopState.Running, Manager.CurrentGameLoopState);
        Assert.Equal([true, false], pauses);
    }

    [Fact]
    public void GameModeConditionChecksTheCurrentMode()
    {
        var here = new GameModeCondition { _gameModeTarget = GameModeCondition.GameMode.None };
        Assert.True(here.Evaluate());
        Manager.StartGame();
        AwaitMode(DunvikGameModes.EULA, Start);
        Assert.False(here.Evaluate());
        here.InvertCondition = true;
        Assert.True(here.Evaluate());
    }

    private sealed class BrokenContext(GameManager game) : IGameContext(game)
    {
        public override void OnUpdate() => throw new InvalidOperationException("update");

        public override void OnAppQuit() => throw new InvalidOperationException("quit");
    }

    private sealed class CountingContext(GameManager game) : IGameContext(game)
    {
        public int Updates { get; private set; }
        public int Quits { get; private set; }

        public override void OnUpdate() => Updates++;

        public override void OnAppQuit() => Quits++;
    }
}
