/*
 * Connects the general BlockStreamer to one track by answering its callbacks with the track's
 * BlocksMerger, MeshColliders and blocks. The callbacks that deform, merge, install and uninstall
 * share the outer object's _context, so it must be set whenever they run. Blocks arrive as
 * IDeformedBlock and are cast to Block where the track's own methods need that type.
 */
namespace Zorvik.TrackNetwork;

public sealed partial class TrackStreaming
{
    private sealed class Streamer(TrackStreaming streaming) : BlockStreamer(unloadDelay: 0.25f)
    {
        private Track Owner => streaming.Track!;

        /// <summary>
        /// A missing track or component gives false as well, because the pattern matches only an
        /// existing, active component.
        /// </summary>
        protected override bool IsTrackAlive => streaming.Track?.Component is { IsActiveAndEnabled: true };
        protected override Transform Track => Owner.Transform!;
        protected override Transform Roots => Owner.BlocksMerger.RootBlockMeshes;
        protected override int ColliderCount => Owner.MeshColliders.MergeGroupCount;

        /// <summary>
        /// Each call builds a new list from the group's topology without its disabled blocks, so a
        /// group can come back empty.
        /// </summary>
        protected override List<IDeformedBlock> GetBlocks(int group) =>
            [.. Owner.BlocksMerger.Topologies[group].Where(static block => block.Enabled)];

        protected override void PreDeform(IDeformedBlock block) => ((Block)block).PreDeform(streaming._context!);

        protected override void Deform(IDeformedBlock block, bool dynamic) =>
            (dynamic ? block.DynamicSubBlocks! : block.SubBlocks!).Deform(block, streaming._context!);

        protected override void PostDeform(IDeformedBlock block) => ((Block)block).PostDeform(streaming._context!);

        protected override void PrepareMerge(StreamingBlockMergeMeshesOperations merge, List<IDeformedBlock> blocks, SceneObject root) =>
            Owner.BlocksMerger.MergeBlocks(merge, blocks.ConvertAll(static block => (Block)block), root, streaming._context!);

        protected override void MergeCollider(int index, MeshCollider collider, Mesh mesh) =>
            Owner.MeshColliders.MergeGroup(index, collider, mesh);

        protected override void ReleaseCollider(MeshCollider collider) => Owner.MeshColliders.ReleaseCollider(collider);

        protected override void OnCollidersMerged()
        {
            // The event goes out before Clear, so its handlers run while the merge groups are
            // still there.
            Owner.MeshColliders.SendMeshColliderToMaterialUpdatedEvent();
            Owner.MeshColliders.Clear();
        }

        protected override void OnGroupInstalled(int group, List<IDeformedBlock> blocks)
        {
            // PostInstall takes the whole group as a linked list, so the blocks are cast and
            // collected first.
            var installed = new NodeLinkList<Block>();
            foreach (IDeformedBlock block in blocks)
                installed.Add((Block)block);
            Block.PostInstall(installed, streaming._context!);
        }

        protected override void PreUninstall(IDeformedBlock block) => Block.PreUninstall((Block)block, streaming._context!);

        protected override void ClearDeform(IDeformedBlock block) => ((Block)block).ClearDeform();
    }
}
