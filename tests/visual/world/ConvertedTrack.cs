/*
 * Converts an older track and shows both in one ring, so that a gap at a joint can be seen. Build
 * starts the conversion as a routine and keeps the older track. Turns waits until both tracks have
 * their meshes and then hides alternate blocks of each.
 */
using Zorvik.Assets;
using Zorvik.OlderTrack;
using Zorvik.TrackNetwork;
using Component = Engine.Component;
using Older = Zorvik.OlderTrack.Track;
using Track = Zorvik.TrackNetwork.Track;

namespace Zorvik.Visual.World;

/// <summary>
/// Shows a ring of track blocks. Every second block belongs to an older track, the others to its converted copy. The road and the guard rails must
/// join without gaps.
/// </summary>
public sealed class ConvertedTrack : VisualScene
{
    public override string Shows => "a ring of four older blocks and four converted ones with a red road, in alternation";

    public override void Build()
    {
        Older older = new OlderLevel().Track;
        TrackNetwork.TrackEnvironment environment = DataAsset.Create<TrackNetwork.TrackEnvironment>();
        // Red marks the converted blocks. The environment is linked to the older track before the
        // conversion starts.
        environment.RoadMaterial = Paint(Palette.Signal, 0.2f, 0.05f);
        older.Environment!.TrackNetworkEnvironment = environment;
        Track made = new SceneObject("Newer track").AddComponent<TrackComponent>().Instance!;
        made.Profile.HaveShadowProbes = false;
        made.Deformer.DeformOnPlay = false;
        RoutineManager.Start(TrackToTrackNetwork.ConvertBlockSplineGraph(older, made, deleteOldTrack: false));
        Camera camera = AddCamera(new Vector3(0f, 210f, -250f), new Vector3(0f, 0f, -20f));
        camera.FarPlane = 2500f;
        Turns turns = camera.SceneObject.AddComponent<Turns>();
        turns._older = older;
        turns._made = made;
    }

    private sealed class Turns : Component
    {
        internal Older _older = null!;
        internal Track _made = null!;

        protected override void OnLateFrame()
        {
            // Both tracks get their shape over time, so there may be nothing to switch before
            // this.
            if (!_older.Deformed || !_made.Deformer.Deformed)
                return;
            Transform older = _older.RootBlockMeshes;
            Transform made = _made.BlocksMerger.RootBlockMeshes;
            // Relies on both roots holding the same blocks in the same order. Of eight, the older
            // track shows 0, 2, 4 and 6, the converted one 1, 3, 5 and 7.
            for (int i = 0; i < older.ChildCount; i++)
            {
                older.GetChild(i).SceneObject.SetActive(i % 2 == 0);
                made.GetChild(i).SceneObject.SetActive(i % 2 == 1);
            }
        }
    }
}
