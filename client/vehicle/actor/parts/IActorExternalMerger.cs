using System.Collections;

namespace Vehicle;

/// <summary>A component that merges the meshes of its car.</summary>
public interface IActorExternalMerger
{
    IEnumerator MergeActorRoutine(Actor actor);
    void AddMergePreventer(object preventer);
    void RemoveMergePreventer(object preventer);
}
