/*
 * Prepares each group on the caller's thread, combines its arrays in a task of its own, and builds
 * the scene object in Finish, which runs when the caller updates the tree.
 */
namespace Zorvik.TrackCommon;

public partial class MergeMeshesOperation<T>
{
    /// <summary>Merges each group on a worker thread. The caller has to update the returned tasks every frame until they are done.</summary>
    public TaskTree MergeMultiThread()
    {
        var tree = new TaskTree();
        foreach (CombineGroup group in _mergeGroups)
        {
            CombineGroup[] groups = [group];
            // Each task needs its own combiner, because a combiner keeps its offsets and target
            // arrays between its phases.
            var combiner = new MeshCombineUtility
            {
                IgnoreTangents = IgnoreTangents,
                UsePool = UsePool,
                HasBones = _hasBones,
                RootBone = _rootBone,
            };
            combiner.PreCombine<T>(groups);
            if (GameLoop.IsRunning)
                tree.Add(() => combiner.CombineGroups(groups)).Ended = Finish;
            else
            {
                combiner.CombineGroups(groups);
                Finish();
            }

            void Finish()
            {
                var meshData = new MeshData { transformTangents = false };
                combiner.PostCombine(meshData, groups);
                PostMergeMeshes(meshData, group.Material).SharedMaterial = group.Material;
            }
        }
        // Call Clear only after the tasks have ended, because Finish still reads _hasBones and
        // _rootBone.
        return tree;
    }
}
