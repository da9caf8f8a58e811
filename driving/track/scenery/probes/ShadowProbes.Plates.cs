namespace Zorvik.TrackNetwork;

// Shows each probe and its light as a coloured plate, for the track tools.
public sealed partial class ShadowProbes
{
    /// <summary>Scales a plate with a size of 10 m down to 1 m.</summary>
    private const float PlateSize = 0.1f;

    /// <summary>Returns the perceived brightness of a colour.</summary>
    public static float Brightness(Color color) =>
        MathF.Sqrt(0.241f * color.R * color.R + 0.691f * color.G * color.G + 0.068f * color.B * color.B);

    public ShadowProbeBehaviour[] CreateShadowProbes(RoadArc arc, Transform parent, Material material, Mesh mesh) =>
        CreateShadowProbes(
            arc.Index,
            ComputeBlockWidth(arc),
            ComputeBlockLength(arc),
            offset => ComputeProbePositions(arc, offset),
            parent,
            material,
            mesh
        );

    /// <param name="index">The index of the arc or block that the probes belong to.</param>
    /// <param name="getPlaces">Returns the probes' positions, moved by an offset in the road's local space.</param>
    /// <param name="mesh">The shape of each plate: a square of 10 by 10 m, which is scaled to the size of a probe's cell.</param>
    public ShadowProbeBehaviour[] CreateShadowProbes(
        int index,
        float width,
        float length,
        Func<Vector3, Vector3[]> getPlaces,
        Transform parent,
        Material material,
        Mesh mesh
    )
    {
        Vector3[] places = getPlaces(Vector3.Zero);
        Vector3[] above = getPlaces(Vector3.Up);
        Vector3[] ahead = getPlaces(Vector3.Forward);
        var scale = new Vector3(width / _gridWidth * PlateSize, 1f, length / (_gridHeight - 1) * PlateSize);
        var plates = new ShadowProbeBehaviour[places.Length];
        for (int i = 0; i < plates.Length; i++)
        {
            Vector3 up = (above[i] - places[i]).Normalized;
            var plate = new SceneObject($"{index}", typeof(MeshFilter), typeof(MeshRenderer)) { IsStatic = true };
            plate.GetComponent<MeshFilter>()!.SharedMesh = mesh;
            MeshRenderer renderer = plate.GetComponent<MeshRenderer>()!;
            renderer.SharedMaterial = material;
            renderer.CastsSunShadow = false;
            plate.Transform.SetPositionAndRotation(
                places[i] + up * OffsetY,
                Quaternion.LookRotation((ahead[i] - places[i]).Normalized, up)
            );
            plate.Transform.LocalScale = scale;
            plate.Transform.SetParent(parent);
            plates[i] = plate.AddComponent<ShadowProbeBehaviour>();
            plates[i].arcIndex = index;
            plates[i].index = i;
        }
        return plates;
    }
}
