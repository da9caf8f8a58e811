using Vehicle;
using Zorvik.Driving;

namespace Zorvik.Tests.Vehicle;

/// <summary>Which cars are worth the trouble of moving their wheels, and how one sees a car that isn't quite there.</summary>
public sealed class ActorVisibilityTests : EngineTest
{
    [Theory]
    [InlineData(5f, 5f, -3f, true)]
    [InlineData(0.5f, 0.5f, -6f, false)]
    [InlineData(1.2f, 0.5f, 60f, true)]
    [InlineData(1.25f, 0.5f, 60f, false)]
    [InlineData(0.5f, -0.3f, 60f, false)]
    public void CarsInOrNearThePictureAreInView(float x, float y, float z, bool isInView) =>
        Assert.Equal(isInView, Actor.IsInView(new Vector3(x, y, z)));

    [Fact]
    public void AFadingCarGetsItsOwnLookBack()
    {
        var car = new SceneObject("car");
        var body = new SceneObject("body", typeof(MeshRenderer));
        body.Transform.SetParent(car.Transform, keepWorldPlace: false);
        MeshRenderer renderer = body.GetComponent<MeshRenderer>()!;
        var paint = new Material(BuiltInShaders.Surface);
        renderer.SharedMaterial = paint;
        RescueLook look = car.AddComponent<RescueLook>();
        look.Show(0.5f);
        Assert.Equal((BuiltInShaders.Glass, 0.5f), (renderer.SharedMaterial.Shader, renderer.SharedMaterial.Color.A));
        look.Show(0f);
        Assert.False(renderer.Enabled);
        look.Show(1f);
        Assert.True(renderer.Enabled && ReferenceEquals(paint, renderer.SharedMaterial));
    }
}
