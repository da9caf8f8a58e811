using Zorvik.Assets;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Base class of tests with a game manager and small levels. Each test starts the game itself.</summary>
public abstract class GameFlowTest : EngineTest
{
    // Names of levels. In `Failing`, the game mode's preparation fails. `TwoRoots` and `Missing` can't be loaded.
    protected const string Start = "Begin";
    protected const string Race = "Circuit";
    protected const string Menu = "Menu";
    protected const string Failing = "Failing";
    protected const string TwoRoots = "Two roots";
    protected const string Missing = "Nowhere";

    protected GameManager Manager { get; }

    protected GameFlowTest()
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "flow");
        AssetsBuilder.Build(folder, [typeof(Levels)]);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = folder });
        StaticConstructorAttribute.Initialize();
        new SceneObject("StartLevel").AddComponent<SceneManager>();
        var game = new SceneObject("Game");
        var selector = game.AddComponent<GameStartContextSelector>();
        selector._defaultStartContext._startScene = Start;
        selector._defaultStartContext._startMode = DunvikGameModes.EULA;
        GameModesTypes[DunvikGameModes.Checkpoint] = typeof(FailingMode);
        GameModesTypes[DunvikGameModes.RaceDebug] = typeof(EmptyMode);
        game.SetActive(false);
        Manager = game.AddComponent<GameManager>();
        Manager._gameStartContextSelector = selector;
        Manager._serverSettings = DataAsset.Create<ServerSettings>();
        game.SetActive(true);
        Manager._gameContexts.Clear();
        StepFrames(3);
    }

    protected void AwaitMode(DunvikGameModes mode, string scene) =>
        Await(() =>
            Manager.CurrentGameMode is { CurrentState: IGameMode.State.Active } current
            && Manager.CurrentGameModeType == mode
            && current.SceneObject.Name == scene
        );

    public override void Dispose()
    {
        GameModesTypes.Remove(DunvikGameModes.Checkpoint);
        GameModesTypes[DunvikGameModes.RaceDebug] = typeof(RaceDebug);
        base.Dispose();
    }

    protected sealed class EmptyMode : IGameMode;

    /// <summary>A mode whose preparation fails.</summary>
    protected sealed class FailingMode : IGameMode
    {
        protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations) =>
            gameModeRequiredOperations.AddOperation(new IAsyncOperation(Fail(), "fail"));

        private static System.Collections.IEnumerator Fail()
        {
            yield return null;
            throw new InvalidOperationException("no car");
        }
    }

    private sealed class Levels : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            content.Scene(Start, new SceneObject(Start, typeof(LevelBehaviour), typeof(EULAGameMode)));
            content.Scene(Race, new SceneObject(Race, typeof(LevelBehaviour), typeof(EmptyMode)));
            content.Scene(Menu, new SceneObject(Menu, typeof(LevelBehaviour), typeof(SavegameExplanatory)));
            content.Scene(Failing, new SceneObject(Failing, typeof(LevelBehaviour), typeof(FailingMode)));
            content.Scene(TwoRoots, new SceneObject("one", typeof(LevelBehaviour)), new SceneObject("other"));
        }
    }
}
