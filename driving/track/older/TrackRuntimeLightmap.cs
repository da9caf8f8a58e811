using System.Collections;
using Zorvik.TrackCommon;

namespace Zorvik.OlderTrack;

/// <summary>Lights an older track block by block when it has been built.</summary>
public sealed class TrackRuntimeLightmap(SceneObject parent) : TrackNetwork.TrackRuntimeLightmap(parent)
{
    public new Track? Track => RootSceneObject?.GetComponent<Track>();

    /// <summary>Sets the lightmapper for the current track.</summary>
    public static new void CreateLightmapping()
    {
        if (Track.Current is not { } track || RuntimeLightmapping.TryGetInstance is not { } lightmapping)
            return;
        lightmapping.LightMapper = new TrackRuntimeLightmap(lightmapping.SceneObject);
        lightmapping.TakeOver(track.SceneObject);
    }

    public static void TrackPreDeform(Track track, DeformContext context) => RuntimeLightmapping.PrepareFor(track.SceneObject, context);

    public override bool PreCompute()
    {
        if (Track is not { } track)
            return false;
        foreach (Block block in track.Blocks)
            AddBlock(block, block.GetRootMesh(), block.Index % Colors);
        AddBillboards(track.SceneObject);
        ShadowMeshes = track.ShadowMeshes;
        if (ShadowMeshes is not null)
            BuildShadowMeshes();
        return true;
    }

    public override void PostCompute()
    {
        if (Track is not { ShadowMeshes: { } meshes } track)
            return;
        EngineObject.DestroyNow(meshes);
        track.ShadowMeshes = null;
    }

    public override IEnumerator ComputeInEditorRoutine()
    {
        if (Track.Current is { } track)
        {
            if (Settings.ForceDeform)
                yield return track.DeformBlocks(new DeformContext { CalculateRuntimeLightmaps = true, SynchroneDeform = true });
            else
                while (!track.Deformed)
                    yield return null;
        }
        Compute(Light, Camera.EverythingMask);
    }
}
