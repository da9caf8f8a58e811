/*
 * Checks how the ghost manager decides whether a car is hidden, transparent or opaque, and what
 * this does to its renderer and material. MakeCar builds a car at a given distance, Begin hands
 * the cars and the limit of transparent ghosts to the manager, and Step runs the frames in which
 * states change. After Begin the ghosts stay hidden until ShowAllGhosts is called. FadeActor and
 * ShowActor also work on a car that was never given to Begin.
 */
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using static Zorvik.Racing.Rendering.GhostGraphics.GraphicsState;

namespace Zorvik.Tests.Vehicle;

/// <summary>The visibility of ghosts, and of cars that are partly transparent.</summary>
public sealed class GhostRenderingTests : EngineTest
{
    /// <summary>
    /// The longer waits run three times this many frames, so that several transitions in a row can
    /// end before the states are compared.
    /// </summary>
    private const int FramesOfATransition = 40;

    private readonly GhostRenderManager _manager;
    private readonly Transform _player;

    public GhostRenderingTests() =>
        (_manager, _player) = (new SceneObject("ghosts").AddComponent<GhostRenderManager>(), new SceneObject("player").Transform);

    /// <summary>
    /// At 6.5 m the ghost is halfway between 3 m and 10 m, so the linear value is 0.5. The other
    /// modes give 1 - (1 - 0.5)^n: 0.875 for n = 3, 0.9375 for n = 4 and 0.96875 for n = 5.
    /// </summary>
    [Theory]
    [InlineData(3f, GhostFadeMode.Cubic, 0f, Invisible)]
    [InlineData(6.5f, GhostFadeMode.Linear, 0.5f, Transparent)]
    [InlineData(6.5f, GhostFadeMode.Cubic, 0.875f, Transparent)]
    [InlineData(6.5f, GhostFadeMode.Quartic, 0.9375f, Transparent)]
    [InlineData(6.5f, GhostFadeMode.Quintic, 0.96875f, Transparent)]
    [InlineData(10f, GhostFadeMode.Cubic, 1f, Opaque)]
    public void GhostOpacityGrowsWithDistance(float distance, GhostFadeMode fade, float ghostitude, GhostGraphics.GraphicsState state)
    {
        Assert.Equal(state, GhostGraphics.GetGraphicsState(distance, 3f, 10f, fade, out float found));
        Assert.Equal(ghostitude, found, 0.0001f);
    }

    [Fact]
    public void TransparentGhostCountIsLimited()
    {
        MeshRenderer near = MakeCar(5f);
        MeshRenderer next = MakeCar(6f);
        MeshRenderer far = MakeCar(20f);
        Begin(2, near, next, far);
        Assert.DoesNotContain(_manager.Ghosts, static ghost => ghost.State != Hidden);
        Assert.False(near.Enabled);
        _manager.ShowAllGhosts();
        Step(FramesOfATransition * 3);
        // At most two ghosts may be transparent.
        Assert.Equal([Transparent, Transparent, Opaque], _manager.Ghosts.Select(static ghost => ghost.State));
        Assert.Equal(GameShaders.CarOpaque + GameShaders.Ghost, near.SharedMaterial!.Shader.Name);
        Assert.Equal(GameShaders.CarOpaque, far.SharedMaterial!.Shader.Name);
        // The nearer ghost has the higher queue number and is drawn later, so that it blends over
        // the one behind it. The opaque car stays in the normal geometry queue.
        Assert.True(near.SharedMaterial.Queue > next.SharedMaterial!.Queue && far.SharedMaterial.Queue == RenderQueue.Geometry);

        // At 7 m the third car is still farther away than the other two, which hold both
        // transparent places, so it must stay opaque.
        far.Transform.Parent!.Position = new Vector3(0f, 0f, 7f);
        Step(FramesOfATransition * 3);
        Assert.Equal([Transparent, Transparent, Opaque], _manager.Ghosts.Select(static ghost => ghost.State));
        // Destroying the nearest car removes it from the list and frees a place, which the third
        // car then takes.
        EngineObject.DestroyNow(near.Transform.Parent!.SceneObject);
        Step(FramesOfATransition * 3);
        Assert.Equal([Transparent, Transparent], _manager.Ghosts.Select(static ghost => ghost.State));
    }

    [Fact]
    public void FadeActorOverridesTheGhostsAutomaticVisibility()
    {
        MeshRenderer car = MakeCar(5f);
        Transform root = car.Transform.Parent!;
        Begin(1, car);
        _manager.ShowAllGhosts();
        // By distance alone a ghost at 5 m would be transparent, as the end of this test shows, so
        // Opaque can only come from FadeActor.
        _manager.FadeActor(root, 1f);
        Step(3);
        Assert.True(car.Enabled);
        Assert.Equal(Opaque, _manager.Ghosts[0].State);
        Assert.True(_manager.IsGamePlayDrivenGhost(root));
        _manager.FadeActor(root, 0f);
        Step(3);
        Assert.False(car.Enabled);
        // ShowActor ends the control by FadeActor, and the distance decides again.
        _manager.ShowActor(root);
        Step(3);
        Assert.True(car.Enabled);
        Assert.Equal(Transparent, _manager.Ghosts[0].State);
        Assert.False(_manager.IsGamePlayDrivenGhost(root));
    }

    [Fact]
    public void FadedCarRegainsItsMaterialsWhenShownAgain()
    {
        MeshRenderer body = MakeCar(50f);
        MeshRenderer helmet = new SceneObject("helmet").AddComponent<MeshRenderer>();
        Transform car = body.Transform.Parent!;
        helmet.Transform.SetParent(car, keepWorldPlace: false);
        // The helmet is hidden in the driver's view. Fading the car must not show the helmet.
        helmet.Enabled = false;
        _manager.FadeActor(car, 1f);
        // Begin was not called here, so the car is no ghost of the manager and does not count as
        // one driven by the game.
        Assert.False(_manager.IsGamePlayDrivenGhost(car));
        _manager.FadeActor(car, 0.5f);
        Assert.Equal(GameShaders.CarOpaque + GameShaders.Ghost, body.SharedMaterial!.Shader.Name);
        Assert.Equal(0.5f, _manager.GetGhostitude(car));
        _manager.FadeActor(car, 0f);
        Assert.False(body.Enabled);
        _manager.ShowActor(car);
        Assert.True(body.Enabled);
        Assert.False(helmet.Enabled);
        // Fading to 0.5 replaced the shader, so showing the car has to restore the shader and the
        // queue as well as the renderer.
        Assert.Equal(GameShaders.CarOpaque, body.SharedMaterial.Shader.Name);
        Assert.Equal(RenderQueue.Geometry, body.SharedMaterial.Queue);
        Assert.Equal(1f, _manager.GetGhostitude(car));
    }

    [Fact]
    public void GhostsArePreloadedBeforeTheyAreShown()
    {
        bool isComplete = false;
        Begin(2, MakeCar(5f), MakeCar(6f));
        _manager.OnPreloadComplete += () => isComplete = true;
        _manager.RestartGhosts(preloadGhosts: true);
        Assert.True(_manager.Ghosts[0].IsPreloading);
        // Preloading two ghosts takes more than five frames and at most seven.
        Step(5);
        Assert.False(isComplete);
        Step(2);
        Assert.True(isComplete);
        // Preloading must leave the renderers off, because nobody has asked to show the ghosts
        // yet.
        Assert.DoesNotContain(_manager.Ghosts, static ghost => ghost.RendererEnables);
    }

    /// <summary>
    /// Returns the renderer of the body, which is a child of the car. The manager works with the
    /// car itself, so the tests reach it through Transform.Parent.
    /// </summary>
    private static MeshRenderer MakeCar(float distance)
    {
        var car = new SceneObject("car");
        car.Transform.Position = new Vector3(0f, 0f, distance);
        var body = new SceneObject("body").AddComponent<MeshRenderer>();
        body.Transform.SetParent(car.Transform, keepWorldPlace: false);
        body.SharedMaterial = new Material(Shader.Find(GameShaders.CarOpaque)!);
        return body;
    }

    private void Begin(int maxTransparentGhosts, params MeshRenderer[] cars)
    {
        Step(1);
        // The player is never moved, so the z coordinate given to MakeCar serves as the distance
        // to the target.
        _manager.Target = _player;
        _manager.InitializeGhosts(cars.Select(static car => car.Transform.Parent!), maxTransparentGhosts);
    }

    private static void Step(int frames)
    {
        for (int i = 0; i < frames; i++)
            GameLoop.Step();
    }
}
