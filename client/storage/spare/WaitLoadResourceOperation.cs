using System.Collections;

/// <summary>Ends when every bundle that an object refers to has been loaded or has failed.</summary>
/// <param name="recursive">Whether to include all child objects.</param>
public sealed class WaitLoadResourceOperation(SceneObject sceneObject, bool recursive) : IAsyncOperation
{
    public override IEnumerator OnExecute()
    {
        AsyncRefContainer[] containers = recursive
            ? sceneObject.GetComponentsInChildren<AsyncRefContainer>(includeInactive: true)
            : sceneObject.GetComponents<AsyncRefContainer>();
        // Other bundles may start to load while this waits for one.
        bool isLoading = true;
        while (isLoading)
        {
            isLoading = false;
            foreach (IAsyncRef? reference in containers.SelectMany(static container => container.ResourceRefs))
            {
                if (reference is null or { Resource: { Status: not AsyncResourceStatus.Loading } })
                    continue;
                isLoading = true;
                yield return null;
            }
        }
    }
}
