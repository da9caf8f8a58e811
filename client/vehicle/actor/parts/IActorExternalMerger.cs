using System.Collections;

namespace Vehicle;

/// <summary>A component that merges its car in its own way.</summary>
public interface IActorExternalMerger
{
    IEnumerator MergeActorRoutine(Actor actor);
    void AddMergePreventer(object preventer);
    void RemoveMergePreventer(object preventer);
}
