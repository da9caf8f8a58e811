/*
 * Builds a small set of bundles, restarts the game loop on them and plays the intro cinematic of a
 * level through its whole life: loading, start, skip or end, fade and deletion. The constructor
 * puts a shop camera on the camera stack, and the tests check that this camera is back on top
 * afterwards. Load creates a cinematic whose Finished event raises a shared counter, so the tests
 * can tell when, and how often, a cinematic has ended.
 */
using Zorvik.Assets;
using Zorvik.Common;

namespace Zorvik.Tests.Presentation;

/// <summary>Tests cinematics that are loaded from bundles and shown when a level opens.</summary>
public sealed class LevelFilmTests : EngineTest
{
    /// <summary>Contains the cinematic with the ID 0. This cinematic also replaces missing ones.</summary>
    private sealed class Films : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            // The root receives the animation events, while its child has the camera and the clip.
            // The root is bundled inactive.
            var film = new SceneObject("Camera_0", typeof(AnimationEventCatcher));
            var eye = new SceneObject("Eye", typeof(Camera), typeof(ClipPlayer));
            var flight = new AnimationClip("Flight");
            // X runs from 1 to 2 within 10 seconds and is never 0 on the way. An eye whose clip
            // does not play stays at X = 0, which one of the tests relies on.
            flight.SetCurves(
                "",
                Animated.LocalPosition,
                AnimationCurve.Linear((0f, 1f), (10f, 2f)),
                AnimationCurve.Constant(0f),
                AnimationCurve.Constant(0f)
            );
            eye.GetComponent<ClipPlayer>()!.Clip = flight;
            eye.Transform.SetParent(film.Transform);
            film.SetActive(false);
            content.Bundle("OnBoarding/Prefabs/Cameras/Shop/Camera_0_Bundle", film);

            var over = new SceneObject("Over", typeof(UICameraIntroCommon), typeof(Image), typeof(Button), typeof(CanvasGroup));
            var common = over.GetComponent<UICameraIntroCommon>()!;
            common._skipButton = over.GetComponent<Button>()!;
            common._mainCanvasGroup = over.GetComponent<CanvasGroup>()!;
            content.Bundle("OnBoarding/Prefabs/Cameras/CameraIntroCommonBundle", over);
        }
    }

    private static readonly string _made = Path.Combine(AppContext.BaseDirectory, "films-test");

    private readonly Camera _below;
    private int _finished;

    public LevelFilmTests()
    {
        // xUnit creates a new instance for each test case, so the bundles are built again into the
        // same folder each time. A failed piece stops the test here instead of causing a confusing
        // error later.
        Assert.Empty(AssetsBuilder.Build(_made, [typeof(CoreSettings), typeof(Films)]).Failed);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _made });
        StaticConstructorAttribute.Initialize();
        var fader = new SceneObject("Fader");
        // The object is inactive while the component gets its cover, so the fader is never active
        // without one.
        fader.SetActive(false);
        fader.AddComponent<FadeManager>()._fullScreenQuad = new SceneObject("Cover").AddComponent<Image>();
        fader.SetActive(true);
        var cameras = new SceneObject("Cameras").AddComponent<CameraManager>();
        StepFrames(1);
        _below = new SceneObject("Shop").AddComponent<Camera>();
        cameras.PushCamera(_below, CameraTransition.Cut);
        RoutineManager.Start(IAsyncResourceManager.Instance.LoadManifest());
        // The manifest is loaded by a routine that needs frames to advance. The limit of 100
        // frames keeps a failed load from hanging the test.
        for (int i = 0; i < 100 && !IAsyncResourceManager.Instance.AreBundleTagsRetrieved; i++)
            StepFrames(1);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void IntroCinematicIsShownOnceAndEndsBehindAFade(bool isSkipped)
    {
        // No bundle matches the name "Night". The cinematic is still reported as needed, but none
        // is found, and Start then raises Finished at once.
        Assert.True(CameraIntroManager.NeedIntroCamera("Alps", 3, "Night"));
        CameraIntroManager film = Load("Night");
        Assert.False(film.HaveIntroCamera);
        film.Start();
        Assert.Equal(1, _finished);

        film = Load("");
        Assert.True(film.HaveIntroCamera);
        Assert.False(CameraIntroManager.NeedIntroCamera("Alps", 3));
        // The mark that prevents a second showing is already stored before Start is called.
        Assert.True(StoredPrefsHelper.TryGetInt("CameraIntro_Alps3", out _));
        film.Start();
        StepFrames(2);
        Assert.Equal("Eye", CameraManager.MainFrameCurrentCamera!.Name);
        // The skip button and the animation event must lead to the same ending.
        if (isSkipped)
            Scenes.FindComponent<UICameraIntroCommon>()!.SkipButton.Clicked.Invoke();
        else
            Scenes.FindComponent<AnimationEventCatcher>()!.SendEvent(7);
        // The ending is not immediate: after 10 frames the counter is unchanged, and after 60 more
        // it has risen by exactly one.
        StepFrames(10);
        Assert.Equal(1, _finished);
        StepFrames(60);
        Assert.Equal(2, _finished);
        Assert.Same(_below, CameraManager.MainFrameCurrentCamera);
        // Inactive objects are searched too, so the overlay must be gone and not merely hidden.
        Assert.Null(Scenes.FindComponent<UICameraIntroCommon>(includeInactive: true));
        // Deleting a cinematic that has already ended must not take another camera off the stack.
        film.Delete();
        Assert.Same(_below, CameraManager.MainFrameCurrentCamera);
    }

    /// <summary>Unused bundles of the previous level are closed after the cinematic has loaded. The cinematic must still play.</summary>
    [Fact]
    public void CinematicPlaysAfterUnusedBundlesAreClosed()
    {
        CameraIntroManager film = Load("");
        GC.Collect();
        for (int i = 0; i < 5; i++)
        {
            IAsyncResourceManager.Instance.RemoveUnusedResources(0f);
            StepFrames(2);
        }
        film.Start();
        StepFrames(2);
        Assert.NotEqual(0f, CameraManager.MainFrameCurrentCamera!.Transform.LocalPosition.X);
        film.Delete();
    }

    [Fact]
    public void DeletingTheCinematicDuringItsFadeRestoresTheCamera()
    {
        CameraIntroManager film = Load("");
        film.Start();
        Scenes.FindComponent<UICameraIntroCommon>()!.SkipButton.Clicked.Invoke();
        // Five frames are too few for the fade to end, so the deletion falls into the middle of
        // it.
        StepFrames(5);
        film.Delete();
        // 90 frames are more than the ending takes in the other test. A fade that went on after
        // the deletion would have raised Finished by now.
        StepFrames(90);
        Assert.Same(_below, CameraManager.Instance.TopCamera);
        Assert.Equal(0, _finished);
    }

    private CameraIntroManager Load(string additionalName)
    {
        var loading = new QueuedAsyncOperations();
        // Only the cinematic with the ID 0 is bundled, so tryDefaultId lets the level with the ID
        // 3 find one. The constructor fills the queue, and nothing loads before Execute.
        var film = new CameraIntroManager("Shop", "Alps", 3, loading, null, tryDefaultId: true, additionalName);
        film.Finished += () => _finished++;
        loading.Execute();
        StepFrames(60);
        return film;
    }
}
