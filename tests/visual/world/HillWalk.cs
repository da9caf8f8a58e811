using DeduzazovudIrad;
using Zorvik.Inputs;
using Zorvik.TrackCommon;

namespace Zorvik.Visual.World;

/// <summary>A camera that hovers over a ground.</summary>
public sealed class HillWalk : VisualScene
{
    private const int Cells = 60;
    private const float CellSize = 3f;

    private static readonly Color[] _colors = [Palette.Signal, Palette.Sun, Palette.Sea, Palette.Plum];

    public override string Shows => "hills seen from above. Drag them along, come nearer with the wheel, click a tower to fly there. A balloon follows its way";
    public override float PictureTime => 2f;

    public override void Build()
    {
        var hills = new MeshBuilder { Color = Palette.Grass };
        for (int z = 0; z < Cells; z++)
            for (int x = 0; x < Cells; x++) hills.Quad(At(x, z), At(x, z + 1), At(x + 1, z + 1), At(x + 1, z));
        Mesh mesh = hills.Build("Hills");
        SceneObject ground = Add("Hills", mesh, Paint(Color.White), Vector3.Zero);
        ground.AddComponent<MeshCollider>().Mesh = mesh;
        for (int i = 0; i < 12; i++)
        {
            Vector3 foot = At(8 + i * 17 % 45, 8 + i * 29 % 45);
            Add("Tower", Shapes.Box(2.5f, 9f, 2.5f), Paint(_colors[i % _colors.Length]), foot + Vector3.Up * 3.5f).AddComponent<BoxCollider>().Size = new Vector3(2.5f, 9f, 2.5f);
        }
        AddBalloon();
        Daylight.Create(35f, 150f).Apply();
        new SceneObject("Fingers").AddComponent<TouchDeviceInputManager>();

        var eye = new SceneObject("Main camera") { Tag = Camera.MainTag };
        eye.SetActive(false);
        eye.AddComponent<Camera>();
        eye.AddComponent<SunShadows>();
        var camera = eye.AddComponent<CameraFreeRoam>();
        camera._aimCollider = ground.GetComponent<MeshCollider>()!;
        (camera._minDistance, camera._maxDistance, camera._distancePerPinchRatio) = (14f, 110f, 200f);
        (camera._pitchAtMinDistance, camera._pitchAtMaxDistance, camera._fovAtMinDistance, camera._fovAtMaxDistance) = (22f, 58f, 62f, 48f);
        eye.AddComponent<FliesToTowers>();
        eye.SetActive(true);
    }

    /// <summary>It circles over the hills.</summary>
    private static void AddBalloon()
    {
        Spline way = new SceneObject("Way").AddComponent<Spline>();
        way.AddVertex();
        for (int i = 1; i <= 4; i++) way.InsertVertex(i, new SplineVertex { InitialLocalForwardPosition = 60f, LocalYawAngle = MathF.PI * 0.5f });
        var flight = Add("Balloon", Shapes.Sphere(4f), Paint(Palette.Sun), new Vector3(-38f, 22f, 0f)).AddComponent<FollowPath>();
        (flight._spline, flight._speed) = (way, 12f);
    }

    private static Vector3 At(int x, int z)
    {
        Vector3 place = new((x - Cells * 0.5f) * CellSize, 0f, (z - Cells * 0.5f) * CellSize);
        return place with { Y = MathF.Sin(place.X * 0.07f) * 5f + MathF.Cos(place.Z * 0.09f + place.X * 0.03f) * 4f };
    }

    private sealed class FliesToTowers : Engine.Component
    {
        protected override void OnEnable() => TouchDeviceInputManager.Tap += OnTap;
        protected override void OnDisable() => TouchDeviceInputManager.Tap -= OnTap;

        private void OnTap(Vector2 position)
        {
            var camera = GetComponent<CameraFreeRoam>()!;
            if (Physics.RayCast(camera.Camera.ScreenPointToRay(position), 500f, out RayHit hit) && hit.Collider is BoxCollider tower)
                camera.AimAt(tower.Transform.Position, camera._minDistance * 1.5f, travelDuration: 1.2f);
        }
    }
}
