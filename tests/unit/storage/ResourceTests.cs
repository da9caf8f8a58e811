/*
 * Tests separate helpers around resources: the bundle cache, the operation that waits for loading,
 * the search in nested operation groups, sandbox sessions and the memory warning. The tests share
 * no fields and can be read on their own. Where an operation needs time, StepFrames runs the game
 * loop between the checks.
 */
using System.Collections;
using Zorvik.Race.Sandbox;

namespace Zorvik.Tests.Storage;

public sealed class ResourceTests : StorageTest
{
    [Fact]
    public void BundlesCacheFindsItemsByPathPrefix()
    {
        AssetBundlesCache cache = AssetBundlesCache.Instance;
        AssetBundlesCache.Item cars = cache.AddItem("Bundles/Cars", preload: false, cached: true, maxCache: 2);
        // The lookup ignores case and accepts either kind of slash.
        Assert.Same(cars, cache.FindItem("bundles\\cars\\car01"));
        // The prefix is compared as plain text and not by folder, so "carsextra" also matches
        // "Cars".
        Assert.Same(cars, cache.FindItem("bundles/carsextra/x"));
        Assert.Null(cache.FindItem("bundles/car"));
        Assert.False(cache.IsActive);
    }

    [Fact]
    public void LoadOperationWaitsForTheBundlesOfAnObject()
    {
        var root = new SceneObject("root");
        var wait = new WaitLoadResourceOperation(root, recursive: true);
        wait.Execute();
        Assert.True(wait.IsDone);

        var child = new SceneObject("child");
        child.Transform.SetParent(root.Transform);
        var reference = new IAsyncRef(child.AddComponent<AsyncRefContainer>());
        var resource = new AsyncResource("x");
        resource._SetStatus(AsyncResourceStatus.Loading);
        wait = new WaitLoadResourceOperation(root, recursive: true);
        wait.Execute();
        StepFrames(3);
        // The operation was started before the reference had a resource, and must still notice one
        // that arrives later.
        reference._SetResource(resource);
        StepFrames(3);
        Assert.False(wait.IsDone);
        // A failed load ends the wait as well, or the operation would never finish.
        resource._SetStatus(AsyncResourceStatus.LoadingFailed);
        StepFrames(3);
        Assert.True(wait.IsDone);
    }

    private sealed class TargetOperation : IAsyncOperation
    {
        public override IEnumerator OnExecute()
        {
            yield break;
        }
    }

    [Fact]
    public void OperationIsFoundByTypeInNestedGroups()
    {
        QueuedAsyncOperations group = new();
        QueuedAsyncOperations inner = new();
        QueuedAsyncOperations innermost = new();
        Assert.Null(group.GetOperationOfType<TargetOperation>());
        var target = new TargetOperation();
        innermost.AddOperation(target);
        inner.AddOperation(innermost);
        // An operation of the base type comes first and must not match.
        group.AddOperation(new IAsyncOperation());
        group.AddOperation(inner);
        group.AddOperation(new TargetOperation());
        // Groups are searched in order and in depth, so the target two groups down is found before
        // the one added directly afterwards.
        Assert.Same(target, group.GetOperationOfType<TargetOperation>());
    }

    private sealed class Sessions : BaseSandboxSessionsContainer<SandboxSession>;

    [Fact]
    public void DisabledSandboxSessionsAreSkipped()
    {
        Sessions sessions = DataAsset.Create<Sessions>();
        sessions._sessions = [new() { _enabled = false }, new(), new() { _enabled = false }];
        Assert.True(sessions.TryGetNextEnabledSession(0, out SandboxSession? session, out int index));
        Assert.True(index == 1 && session == sessions.Sessions[1]);
        // Index 2 is a disabled session, 3 lies just past the end and 9 far beyond it. All give
        // false, null and -1.
        foreach (int from in new[] { 2, 3, 9 })
            Assert.True(!sessions.TryGetNextEnabledSession(from, out session, out index) && session is null && index == -1);
        Assert.False(sessions.TryGetSession(3, out _) || sessions.TryGetSession(-1, out _));
    }

    [Fact]
    public void MemoryWarningStatesTheUsedPercentage()
    {
        // The long factor keeps the product from overflowing: half of 8192 MB is already
        // 4294967296 bytes, too many for an int.
        string half = (Device.MemoryMegabytes * 1048576L / 2).ToString();
        Assert.Equal(
            "Memory warning : 50% of memory used by the application",
            Assert.Throws<InvalidOperationException>(() => MemoryManager.ReceivedMemoryWarning(half)).Message
        );
    }
}
