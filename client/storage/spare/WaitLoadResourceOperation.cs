using System.Collections;

/// <summary>Ends when every bundle that an object refers to has been loaded, well or not.</summary>
/// <param name="recursive">Looks at all objects below as well.</param>
public sealed class WaitLoadResourceOperation(SceneObject sceneObject, bool recursive) : IAsyncOperation
{
    public override IEnumerator OnExecute()
    {
        AsyncRefContainer[] containers = recursive
            ? sceneObject.GetComponentsInChildren<AsyncRefContainer>(includeInactive: true)
            : sceneObject.GetComponents<AsyncRefContainer>();
        // While one is waited for, others may begin.
        for (bool isLoading = true; isLoading;)
        {
            isLoading = false;
            foreach (IAsyncRef? reference in containers.SelectMany(static container => container.ResourceRefs))
            {
                if (reference is null or { Resource: { Status: not AsyncResourceStatus.Loading } }) continue;
                isLoading = true;
                yield return null;
            }
        }
    }
}
