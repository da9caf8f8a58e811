namespace Zorvik.TrackNetwork;

/// <summary>Creates the lights of the lamps along a track. Only used by tools, because the game uses lightmaps instead.</summary>
public sealed class LightPivotDeformer : PivotDeformer
{
    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel) =>
        addModel = model.Pivot && model.GetComponent<Light>() is not null;

    public override void Deform(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale) =>
        CopyLight(
            CreateSceneObjectInstance(model, position, rotation, scale).SceneObject!.AddComponent<Light>(),
            model.GetComponent<Light>()!
        );

    public static void CopyLight(Light target, Light source)
    {
        target.Color = source.Color;
        target.Intensity = source.Intensity;
        target.Range = source.Range;
        target.SpotAngle = source.SpotAngle;
        target.Type = source.Type;
    }
}
