/*
 * Checks the pools for arrays, plain objects, meshes and scene objects, and the rounding of pooled
 * sizes. The pool tests keep a reference to what they store and compare it with what the pool
 * hands out next, which shows the order of reuse and whether the content was reset on the way. The
 * frame pools and the mesh size limit are static, so the tests that switch them set them back
 * before they end.
 */
namespace Zorvik.Tests.Core;

public class PoolTests : EngineTest
{
    private sealed class Item : IResetable
    {
        public int Resets;

        public void Reset() => Resets++;
    }

    private sealed class Streaming;

    [Fact]
    public void PooledObjectsAreResetWhenStored()
    {
        var pool = new ObjectPool<Item>(2);
        Item a = pool.New();
        Item b = pool.New();
        pool.Store(a);
        pool.Store(b);
        // The object stored last comes out first. Item doesn't override Equals, so the comparison
        // is by reference.
        Assert.Equal(b, pool.New());
        Assert.Equal(a, pool.New());
        Assert.Equal(1, a.Resets);
        Assert.Equal(1, b.Resets);
    }

    [Fact]
    public void ArrayPoolReturnsArraysOfTheExactLength()
    {
        var pool = new ArrayPool<int>();
        int[] stored = [1, 2, 3];
        pool.Store(stored);
        // The stored array has three elements, so a request for two must not get it, not even as a
        // longer buffer.
        Assert.Equal(2, pool.New(2).Length);
        Assert.Same(stored, pool.New(3));
        Assert.Equal([0, 0, 0], stored);
        pool.Store(stored);
        pool.Clear();
        Assert.NotSame(stored, pool.New(3));
    }

    [Fact]
    public void FramePoolsReuseTheirItemsAfterAReset()
    {
        FramePoolManager<Streaming> group = FramePoolManager<Streaming>.Instance;
        // While the manager is disabled, a frame array has exactly the requested length and no
        // pool is registered. Once enabled, New(5) gives 8 elements and only NewFixed keeps 5.
        Assert.Equal(100, FrameArrayPool<int, Streaming>.New(100).Length);
        Assert.Empty(group.Pools);

        FramePoolManager<Streaming>.Enabled = true;
        int[] a = FrameArrayPool<int, Streaming>.New(5);
        int[] b = FrameArrayPool<int, Streaming>.New(5);
        Assert.Equal(8, a.Length);
        Assert.Equal(8, b.Length);
        Assert.Equal(5, FrameArrayPool<int, Streaming>.NewFixed(5).Length);
        a[0] = 7;
        Item item = FrameObjectPool<Item, Streaming>.New(true);
        Item own = FrameObjectPool<Item, Streaming>.New(false);

        // Reset makes the same arrays available again in their first order, a before b. Their
        // content stays, so a[0] is still 7, and only the object requested with true is reset.
        group.Reset();
        Assert.Same(a, FrameArrayPool<int, Streaming>.New(5));
        Assert.Same(b, FrameArrayPool<int, Streaming>.New(5));
        Assert.Equal(7, a[0]);
        Assert.Same(item, FrameObjectPool<Item, Streaming>.New(true));
        Assert.Equal((1, 0), (item.Resets, own.Resets));

        group.Clear();
        Assert.NotSame(a, FrameArrayPool<int, Streaming>.New(5));
        FramePoolManager<Streaming>.Enabled = false;
    }

    /// <summary>
    /// A size within the limit is rounded up but capped there: 40000 would become 65536, so 65535
    /// is returned. A size above the limit, or a limit of 0, is rounded without a cap.
    /// </summary>
    [Theory]
    [InlineData(65535, 40000, 65535)]
    [InlineData(65535, 65535, 65535)]
    [InlineData(65535, 65536, 65536)]
    [InlineData(65535, 100, 128)]
    [InlineData(0, 40000, 65536)]
    [InlineData(0, 1, 1)]
    [InlineData(0, 0, 0)]
    public void PooledSizesAreRoundedUpToAPowerOfTwoWithinTheMeshLimit(int limit, int size, int expected)
    {
        int before = MemoryTools.MergeMeshMaxIndexSize;
        MemoryTools.MergeMeshMaxIndexSize = limit;
        Assert.Equal(expected, MemoryTools.NextPowerOfTwoMax(size));
        MemoryTools.MergeMeshMaxIndexSize = before;
    }

    [Fact]
    public void PooledMeshesAreCleared()
    {
        var pool = new MeshPool(2);
        pool.Store(1);
        Mesh mesh = pool.New();
        mesh.SetVertices([Vector3.Zero, Vector3.Up, Vector3.Right]);
        mesh.SetTriangles([0, 1, 2]);
        pool.Store(mesh);
        Assert.Same(mesh, pool.New());
        Assert.Equal(0, mesh.VertexCount);

        Mesh idle = new();
        pool.Store(idle);
        pool.Clear();
        // Clear destroys only the mesh lying in the pool, and a destroyed object compares equal to
        // null. The mesh that was handed out before survives.
        Assert.True(idle == null && mesh != null);
        Assert.NotSame(idle, pool.New());
    }

    [Fact]
    public void PooledSceneObjectsAreInactiveInTheirContainer()
    {
        var container = new SceneObject("pool").Transform;
        var template = new SceneObject("block");
        var pool = new SceneObjectPool(template, container, 4);
        pool.Store(2);
        Assert.Equal(2, container.ChildCount);
        // The pool hands out its last object first, so the second child is the one that New
        // activates and detaches from the container.
        SceneObject last = container.GetChild(1).SceneObject;
        Assert.False(last.ActiveSelf);

        SceneObject taken = pool.New();
        Assert.Same(last, taken);
        Assert.True(taken.ActiveInHierarchy);
        Assert.Null(taken.Transform.Parent);

        var plain = new SceneObjectPool(container, 4, [typeof(MeshFilter), typeof(MeshRenderer)]).New();
        Assert.Equal("", plain.Name);
        Assert.True(plain.GetComponent<MeshFilter>() && plain.GetComponent<MeshRenderer>());
    }
}
