/*
 * Runs the resource manager against real bundles that the nested content pieces build into a
 * folder. The constructor builds them and restarts the game loop on that folder, so a test begins
 * with the content in place. A test then loads paths through references, steps frames until the
 * expected entries are in the event log, and checks the status, assets and open bundles. Loading
 * and unloading take several frames, so the order of Load, Await, Unref and LetIdleBundlesGo
 * matters. Tests that change static events, the platform or a built file undo the change before
 * they end.
 */
using System.Collections;
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.AsyncResources;
using Zorvik.DownloadableData;
using Zorvik.Odr;

namespace Zorvik.Tests.Core;

/// <summary>Builds content, and loads it with the game's resource manager.</summary>
public sealed class ResourceTests : EngineTest
{
    /// <summary>
    /// Next links notes across bundles, so following it from a loaded note shows whether the
    /// bundles it depends on are loaded as well.
    /// </summary>
    private sealed class Note : DataAsset
    {
        [Authored(isOptional: false)]
        internal Note? Next;
    }

    // A chain: the first note needs the second, which needs the third.
    private sealed class Third : ContentPiece
    {
        public override void Build(ContentOutput content) => content.Bundle("notes/third", content.Data<Note>("third"));
    }

    private sealed class Second : ContentPiece
    {
        /// <summary>
        /// From takes the note that the other piece builds, which makes this bundle depend on
        /// notes/third instead of containing a second copy.
        /// </summary>
        public override void Build(ContentOutput content) =>
            content.Bundle("notes/second", content.Data<Note>("second", note => note.Next = content.From<Third, Note>("third")));
    }

    private sealed class First : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            content.Bundle("notes/first", content.Data<Note>("first", note => note.Next = content.From<Second, Note>("second")));
            // With two assets in the bundle, no single one can be the resource's Asset, and they
            // have to be requested by name or all together.
            BundleWriter both = content.Bundle("notes/pair");
            both.Add("a", content.Data<Note>("a"));
            both.Add("b", new SceneObject("b"));
            content.Bundle("levels/empty").AddScene("levels/empty", new SceneObject("root"));
            content.Bundle("notes/shape", Compressed());
        }

        /// <summary>Makes two triangles with compressed normals and tangents. The second triangle is inactive.</summary>
        private static SceneObject Compressed()
        {
            var holder = new SceneObject("shape");
            for (int i = 0; i < 2; i++)
            {
                var part = new SceneObject($"part {i}");
                part.SetActive(i == 0);
                part.Transform.SetParent(holder.Transform);
                CompressedMesh compressed = part.AddComponent<CompressedMesh>();
                // The mesh gets no normals or tangents here, so those found after loading can only
                // come from the compressed arrays.
                compressed._mesh = new Mesh(part.Name) { Vertices = [Vector3.Zero, Vector3.Right, Vector3.Up], Triangles = [0, 1, 2] };
                compressed._normalsByte = new NormalArrayCompressedToByte2Array();
                // The last normal has length 5, and only its direction survives the compression:
                // (0, 3, -4) comes back as about (0, 0.6, -0.8). The tangent (0, 0, 2, 1) likewise
                // returns as (0, 0, 1, 1), with its fourth component kept.
                compressed._normalsByte.Compress([Vector3.Forward, Vector3.Right, new Vector3(0f, 3f, -4f)]);
                compressed._tangentsFloat = new TangentArrayCompressedToFloat2Array();
                compressed._tangentsFloat.Compress([
                    new Vector4(0f, 1f, 0f, -1f),
                    new Vector4(1f, 0f, 0f, 1f),
                    new Vector4(0f, 0f, 2f, 1f),
                ]);
            }
            return holder;
        }
    }

    /// <summary>
    /// Records the requested path and finishes after one yield, so the load can go on to read the
    /// bundle from the content folder.
    /// </summary>
    private sealed class OnDemand : OdrManager
    {
        public readonly List<string> Requests = [];

        public override IEnumerator PreloadAssetBundleRoutine(string assetBundleFilePath)
        {
            Requests.Add(assetBundleFilePath);
            yield return 3;
        }
    }

    /// <summary>
    /// The method contains no yield and so isn't an iterator: it throws when it is called, before
    /// the caller has a routine to step through.
    /// </summary>
    private sealed class Downloads : DownloadableDataManager
    {
        public readonly List<string> Requests = [];

        public override IEnumerator PreloadAssetBundleRoutine(AsyncResource resource)
        {
            Requests.Add(resource.Name);
            throw new IOException("the server is gone");
        }
    }

    /// <summary>
    /// Static, so all tests of this class build into and read from the same folder. A test that
    /// damages a file there has to restore it.
    /// </summary>
    private static readonly string _made = Path.Combine(AppContext.BaseDirectory, "resources-test");

    /// <summary>
    /// One "path status" entry for each Loaded event of a reference made by Load, in the order in
    /// which they were raised.
    /// </summary>
    private readonly List<string> _events = [];

    /// <summary>
    /// xUnit creates an instance for each test, so this runs before every one of them. The bundles
    /// must exist before the loop starts, because the content folder is handed over in its options.
    /// </summary>
    public ResourceTests()
    {
        BuildReport report = AssetsBuilder.Build(
            _made,
            [typeof(CoreSettings), typeof(VehicleMaterials), typeof(CarParts), typeof(Third), typeof(Second), typeof(First)]
        );
        Assert.Empty(report.Failed);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _made });
        StaticConstructorAttribute.Initialize();
    }

    private static IAsyncResourceManager Manager => IAsyncResourceManager.Instance;

    /// <summary>
    /// Starts a load and returns its reference without waiting. The listener is added before the
    /// routine starts, because Loaded is raised within Start if the resource is loaded already.
    /// </summary>
    private IAsyncRef Load(string path)
    {
        var reference = new IAsyncRef { FilePath = path };
        reference.Loaded += loaded => _events.Add($"{loaded.FilePath} {loaded.Resource!.Status}");
        RoutineManager.Start(reference.LoadAsync());
        return reference;
    }

    /// <summary>Waits until all idle bundles are unloaded, which happens a tenth of a second after their last use.</summary>
    private static void LetIdleBundlesGo() => StepFrames(20);

    [Fact]
    public void SharedBundleIsUnloadedWithItsMaterialsAfterItsLastUse()
    {
        // The two paths differ only in case. They are turned into the same lower-case path and
        // share one resource.
        IAsyncRef first = Load("Vehicles/Parts/Signal/Roof_RES0");
        IAsyncRef second = Load("vehicles/parts/signal/roof_res0");
        Assert.Empty(_events);
        Await(() => _events.Count == 2);
        Assert.Same(first.Resource, second.Resource);
        Assert.Equal(["vehicles/parts/signal/roof_res0 Loaded", "vehicles/parts/signal/roof_res0 Loaded"], _events);

        SceneObject car = first.InstantiateAsset<SceneObject>()!;
        SceneObject guard = car.FindRequired("Roof_RES0");
        // The material lies in vehicles/materials, a bundle that nobody requested, so it must have
        // been loaded as a dependency.
        Assert.Equal("bodywork", guard.GetComponent<MeshRenderer>()!.SharedMaterial!.Name);
        Assert.True(guard.GetComponent<MeshFilter>()!.SharedMesh!.VertexCount > 100);

        // If the resource is loaded already, Loaded is raised within the call, and only once.
        IAsyncRef third = Load("vehicles/parts/signal/roof_res0");
        Assert.Equal(3, _events.Count);
        // Loading the same reference again with an unchanged path raises no further event.
        RoutineManager.Start(third.LoadAsync());
        Assert.Equal(3, _events.Count);

        // Two of the three references are released. The second still holds the resource, so
        // waiting doesn't unload it.
        third.Unref();
        first.Unref();
        LetIdleBundlesGo();
        Assert.True(Manager.HasResource("vehicles/parts/signal/roof_res0"));
        var removed = new List<string>();
        Action<List<string>> listen = removed.AddRange;
        // The same listener is added twice, yet each removed name arrives once, so a repeated
        // subscription has no effect.
        Manager.ResourceRemoved += listen;
        Manager.ResourceRemoved += listen;
        second.Unref();
        // Five frames are fewer than the idle time needs, so nothing may be removed yet.
        // Afterwards the bundle goes first and then the materials it depended on.
        StepFrames(5);
        Assert.Empty(removed);
        LetIdleBundlesGo();
        Assert.Equal(["vehicles/parts/signal/roof_res0", "vehicles/materials"], removed);
        Assert.Null(ContentBundle.FindOpen("vehicles/materials"));
    }

    [Fact]
    public void BundlesCacheKeepsTheLatestBundlesLoaded()
    {
        AssetBundlesCache cache = AssetBundlesCache.Instance;
        cache._enableOnAllPlatforms = true;
        // The item covers the bundles whose paths begin with its name, again regardless of case.
        // They enter the cache when they are used, since preload is false.
        AssetBundlesCache.Item notes = cache.AddItem("Notes", preload: false, cached: true, maxCache: 1);
        AssetBundlesCache.Item car = cache.AddItem("vehicles/parts/sea/roof_res0", preload: true, cached: false, maxCache: 0);
        RoutineManager.Start(cache.PreloadRoutine());
        // The count is taken before Load so that the wait ends with this bundle's own event. After
        // Unref only the cache can keep the bundle loaded.
        foreach (string name in new[] { "notes/third", "notes/shape", "notes/pair" })
        {
            int count = _events.Count;
            IAsyncRef user = Load(name);
            Await(() => _events.Count > count);
            user.Unref();
        }
        // With a limit of 1, notes/third and notes/shape are both kept, and adding notes/pair then
        // drops notes/third as the oldest. The wait gives that bundle time to unload.
        LetIdleBundlesGo();
        // The cache makes space before it adds a bundle, so it keeps one bundle more than its limit.
        Assert.Equal(["notes/shape", "notes/pair"], notes._references.Select(reference => reference.FilePath));
        string[] all = ["notes/shape", "notes/pair", "notes/third", "vehicles/parts/sea/roof_res0"];
        Assert.Equal([true, true, false, true], all.Select(Manager.HasResource));
        Assert.NotNull(Assert.Single(car._references).Asset);
    }

    [Fact]
    public void BrokenBundleFailsAndCanBeLoadedAgain()
    {
        string file = Path.Combine(_made, ContentPaths.Bundles, "vehicles/parts/sea/roof_res0");
        byte[] good = File.ReadAllBytes(file);
        // Cuts off the last 200 bytes. The file must stay broken until the load has failed, so the
        // good bytes are written back only after the wait, and also if the wait throws.
        File.WriteAllBytes(file, good[..^200]);
        IAsyncRef car;
        try
        {
            car = Load("vehicles/parts/sea/roof_res0");
            Await(() => _events.Count == 1);
        }
        finally
        {
            File.WriteAllBytes(file, good);
        }
        ExpectError("AssetBundle is null: ");
        Assert.Null(car.Asset);
        Assert.Null(car.InstantiateAsset<SceneObject>());
        ExpectError("Failed to instantiate asset vehicles/parts/sea/roof_res0");

        // Releasing the reference and waiting removes the failed resource, so the next LoadAsync
        // reads the repaired file. The listener is still attached and logs the second result.
        car.Unref();
        LetIdleBundlesGo();
        RoutineManager.Start(car.LoadAsync());
        Await(() => _events.Count == 2);
        Assert.Equal(["vehicles/parts/sea/roof_res0 LoadingFailed", "vehicles/parts/sea/roof_res0 Loaded"], _events);
    }

    [Fact]
    public void SharedLoadContinuesWhenOneRoutineIsStopped()
    {
        // Made without Load, so its event isn't logged and its routine can be stopped. The single
        // event awaited below belongs to the patient reference.
        var impatient = new IAsyncRef { FilePath = "notes/first" };
        RoutineEx routine = RoutineManager.Start(impatient.LoadAsync());
        IAsyncRef patient = Load("notes/first");
        // Stops the routine that began the shared load. The other reference must still get the
        // bundle with its whole chain of dependencies, and the manifest must not remain marked as
        // loading.
        RoutineManager.Stop(routine);
        Await(() => _events.Count == 1);
        Assert.Equal(AsyncResourceStatus.Loaded, patient.Resource!.Status);
        Assert.Equal("third", ((Note)patient.Asset!).Next!.Next!.Name);
        Assert.False(Manager.LoadingManifest);
    }

    [Fact]
    public void BundleKeepsItsDependenciesWhenAnotherIsUnloaded()
    {
        IAsyncRef first = Load("notes/first");
        Await(() => _events.Count == 1);
        IAsyncRef second = Load("notes/second");
        // notes/second is already loaded as a dependency of notes/first, so its event is raised
        // within the call.
        Assert.Equal(2, _events.Count);
        first.Unref();
        LetIdleBundlesGo();
        Assert.False(Manager.HasResource("notes/first"));
        Assert.Equal("third", ((Note)second.Asset!).Next!.Name);
        // The engine's comparison with null also detects a destroyed object, which reading its
        // Name alone might not.
        Assert.True(((Note)second.Asset).Next != null);
    }

    [Fact]
    public void ResourceRemovedWhileLoadingCanBeLoadedAgain()
    {
        IAsyncRef old = Load("notes/third");
        // Removes the resource while its bundle is still loading. The second call returns false
        // because nothing is registered under that path any more.
        Assert.True(Manager.RemoveResource("notes/third"));
        Assert.False(Manager.RemoveResource("notes/third"));
        IAsyncRef next = Load("notes/third");
        Await(() => _events.Count == 2);
        // Both references get their event, but the old one keeps the removed resource, which stays
        // unloaded and without a bundle. The open bundle belongs to the new resource.
        Assert.Equal(AsyncResourceStatus.NotLoaded, old.Resource!.Status);
        Assert.False(old.Resource.HasAssetBundle());
        Assert.True(next.Asset != null);
        Assert.Same(next.Resource!.AssetBundle, ContentBundle.FindOpen("notes/third"));
        // Closes the bundles even though a reference still uses one of them.
        Manager.RemoveAllResources();
        Assert.Null(ContentBundle.FindOpen("notes/third"));
    }

    [Fact]
    public void ReferenceKeepsItsOldBundleUntilTheNewOneIsLoaded()
    {
        IAsyncRef reference = Load("notes/third");
        Await(() => _events.Count == 1);
        AsyncResource third = reference.Resource!;
        reference.FilePath = "notes/pair";
        RoutineManager.Start(reference.LoadAsync());
        // The reference stays registered with its old resource while the new one loads, so its old
        // asset doesn't vanish in between.
        Assert.True(third._FindReference(reference));
        Await(() => _events.Count == 2);
        Assert.False(third._FindReference(reference));

        // After quick changes back and forth, the bundle of the last path stays loaded.
        AsyncResource pair = reference.Resource!;
        reference.FilePath = "notes/second";
        RoutineManager.Start(reference.LoadAsync());
        reference.FilePath = "notes/pair";
        RoutineManager.Start(reference.LoadAsync());
        LetIdleBundlesGo();
        // notes/second has no entry because its load was overtaken before it finished. Returning
        // to notes/pair raises a second event for the resource that was kept.
        Assert.Equal(["notes/third Loaded", "notes/pair Loaded", "notes/pair Loaded"], _events);
        Assert.Same(pair, reference.Resource);
        Assert.Equal(AsyncResourceStatus.Loaded, pair.Status);
    }

    [Fact]
    public void BundleWithSeveralAssetsLoadsThemOnRequest()
    {
        var leaves = new List<string>();
        // The event is static and would keep this listener beyond the test, so it is removed after
        // the wait.
        AsyncResourceManager.PostLoadResourceEvent += Note;
        IAsyncRef pair = Load("notes/pair");
        IAsyncRef nothing = Load("");
        var level = new IAsyncRef { FilePath = "levels/empty", IsLevel = true };
        RoutineManager.Start(level.LoadAsync());
        // An empty path has nothing to load and completes within the call, with an empty name in
        // the log. It isn't reported to PostLoadResourceEvent, as the two names in leaves show.
        Assert.Equal([" Loaded"], _events);
        // The level's reference wasn't made by Load and logs nothing, so its status is awaited
        // separately.
        Await(() => _events.Count == 2 && level.Resource!.Status == AsyncResourceStatus.Loaded);
        AsyncResourceManager.PostLoadResourceEvent -= Note;

        Assert.True(nothing.Asset == null && pair.Asset == null && pair.Resource!.Assets is null);
        Assert.Equal("a", pair.Resource!.LoadAssetFromAssetBundle<Note>("a")!.Name);
        Assert.Equal("levels/empty", level.Resource!.GetFirstScenePathFromAssetBundle());
        Assert.Equal("", pair.Resource.GetFirstScenePathFromAssetBundle());
        ExpectError("No scene in the AssetBundle :notes/pair");
        RoutineManager.Start(pair.Resource.LoadAllAssetsAsyncFromAssetBundle());
        Await(() => pair.Resource.Assets?.Length == 2);
        Assert.Equal(["levels/empty", "notes/pair"], leaves.Order());

        // HasBundle ignores case, drops "." segments and accepts backslashes. A path that leads
        // out of the folder gives false, even though it ends in the name of an existing bundle.
        Assert.True(Manager.HasBundle("Notes/./PAIR") && Manager.HasBundle("notes\\pair"));
        Assert.False(Manager.HasBundle("notes/none") || Manager.HasBundle("") || Manager.HasBundle("../notes/pair"));

        // A local function with the same name as the asset type. In LoadAssetFromAssetBundle<Note>
        // the name still means the type.
        void Note(AsyncResource resource) => leaves.Add(resource.Name);
    }

    [Fact]
    public void BundlePathsOutsideTheFolderAreRefused()
    {
        // The copy is a valid bundle, so the load can fail only because the relative path leaves
        // the bundles folder.
        File.Copy(Path.Combine(_made, ContentPaths.Bundles, "notes/third"), Path.Combine(DataFolder, "outside"));
        IAsyncRef outside = Load(Path.GetRelativePath(Path.Combine(_made, ContentPaths.Bundles), Path.Combine(DataFolder, "outside")));
        Await(() => _events.Count == 1);
        ExpectError("is outside the folder");
        Assert.Equal(AsyncResourceStatus.LoadingFailed, outside.Resource!.Status);
    }

    [Fact]
    public void BundlesCanBeLoadedByDownloadOrFromTheCache()
    {
        // Switches to loading by download, and further down to loading from the cache. notes/first
        // then combines both ways, as it depends on notes/second, which was downloaded before.
        Manager.UseWWW = true;
        Load("notes/second");
        Await(() => _events.Count == 1);
        Manager.LoadFromCache = true;
        IAsyncRef cached = Load("notes/first");
        Load("notes/missing");
        Await(() => _events.Count == 3);
        ExpectError("notes/missing  -");
        Assert.Equal("third", ((Note)cached.Asset!).Next!.Next!.Name);
    }

    [Fact]
    public void CompressedMeshesHaveNormalsAfterLoading()
    {
        // An exception in a listener doesn't prevent the normals from being restored.
        AsyncResourceManager.PostLoadResourceEvent += Fail;
        IAsyncRef shape = Load("notes/shape");
        // Adding this listener after Load is early enough, because a bundle that isn't loaded yet
        // never raises its event within the call. Inactive children are included to cover the
        // second triangle.
        shape.Loaded += _ =>
            Assert.All(((SceneObject)shape.Asset!).GetComponentsInChildren<CompressedMesh>(includeInactive: true), static part =>
            {
                Assert.Equal(3, part.Mesh!.Normals.Length);
                Assert.True(Vector3.Distance(part.Mesh.Normals[0], Vector3.Forward) < 0.01f);
                Assert.True(Vector3.Distance(part.Mesh.Normals[2], new Vector3(0f, 0.6f, -0.8f)) < 0.01f);
                Assert.Equal(new Vector4(0f, 1f, 0f, -1f), part.Mesh.Tangents[0]);
                Assert.Equal(new Vector4(0f, 0f, 1f, 1f), part.Mesh.Tangents[2]);
            });
        Await(() => _events.Count == 1);
        StepFrames(2);
        AsyncResourceManager.PostLoadResourceEvent -= Fail;
        ExpectError("a listener fails");

        static void Fail(AsyncResource resource) => throw new InvalidOperationException("a listener fails");
    }

    [Fact]
    public void BundlesArePreloadedFromTheirDownloadSource()
    {
        Downloads downloads = DataAsset.Create<Downloads>();
        // The download source throws, but the failure is only logged and the bundle is then loaded
        // from the content folder.
        Load("notes/third");
        Await(() => _events.Count == 1);
        ExpectError("the server is gone");

        OnDemand onDemand = DataAsset.Create<OnDemand>();
        onDemand._simulate = true;
        Load("notes/second");
        Await(() => _events.Count == 2);
        // Once the on-demand manager simulates, it gets the request for notes/second and the
        // download manager isn't asked again.
        Assert.Equal(["notes/third"], downloads.Requests);
        Assert.Equal(["notes/second"], onDemand.Requests);
        Assert.Equal(["notes/third Loaded", "notes/second Loaded"], _events);
    }

    [Fact]
    public void AndroidLoadsBundlesFromTheExpansionFile()
    {
        byte[] bundle = File.ReadAllBytes(Path.Combine(_made, ContentPaths.Bundles, "notes/third"));
        string expansion = Path.Combine(DataFolder, "main.obb");
        // Three bytes in front and one behind the bundle make sure that both Offset and Length are
        // used: reading from the start or to the end would include foreign bytes.
        File.WriteAllBytes(expansion, [1, 2, 3, .. bundle, 4]);
        ObbManager obb = ObbManager.Instance;
        obb.Enabled = true;
        obb.AssetBundlesPath = expansion;
        obb.Items["notes/third"] = new ObbManager.Item { Offset = 3, Length = bundle.Length };

        // On other platforms the expansion file isn't used.
        Load("notes/pair");
        Await(() => _events.Count == 1);
        // Saved so that the finally block can set it back even if the wait fails, as the platform
        // is static and later tests depend on it.
        global::Engine.Platform own = Device.Platform;
        Device.Platform = global::Engine.Platform.Android;
        try
        {
            Load("notes/third");
            // Has no entry in the expansion file and must fail, although the bundle it depends on
            // is found there.
            Load("notes/second");
            Await(() => _events.Count == 3);
        }
        finally
        {
            Device.Platform = own;
        }
        ExpectError("[Obb] Failed to find entry for asset bundle: notes/second");
        ExpectError("AssetBundle is null: ");
        // The first event, for notes/pair, is skipped, and the other two are sorted because their
        // order isn't part of the check.
        Assert.Equal(["notes/second LoadingFailed", "notes/third Loaded"], _events[1..].Order());
    }

    [Fact]
    public void GarbageCollectedReferenceReleasesItsBundle()
    {
        Drop();
        Await(() => _events.Count == 1);
        // Collected only after the load is complete, since the running routine would hold the
        // reference until then. Nobody calls Unref, so the manager has to notice by itself that
        // the reference is gone.
        GC.Collect();
        LetIdleBundlesGo();
        Assert.False(Manager.HasResource("notes/third"));

        // Without inlining, the discarded reference lives only in this method's own frame.
        // Inlined, it could remain in the test's frame and survive the collection.
        [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
        void Drop() => Load("notes/third");
    }

    [Fact]
    public void WaitLoadedWaitsForTheBundlesOfAnObject()
    {
        var holder = new SceneObject("holder");
        var below = new SceneObject("below");
        below.Transform.SetParent(holder.Transform);
        AsyncRefAutoLoader loader = below.AddComponent<AsyncRefAutoLoader>();
        // Disabled before it gets its paths, so no load starts until it is enabled again. The
        // loader sits on a child, which checks that WaitLoaded searches below the given object.
        loader.Enabled = false;
        loader._asyncRefPaths = ["notes/third", "notes/pair"];
        loader.AddAsyncRefPaths(["vehicles/materials"]);
        Assert.Empty(loader.ResourceRefs);
        loader.Enabled = true;
        RoutineEx wait = RoutineManager.Start(IAsyncResourceManager.WaitLoaded(holder));
        Assert.False(wait.IsDone);
        Await(() => wait.IsDone);
        Assert.All(loader.ResourceRefs, reference => Assert.Equal(AsyncResourceStatus.Loaded, reference!.Resource!.Status));
        Assert.Equal(3, loader.ResourceRefs.Count);
        // Disabling releases the resources but keeps the three references in the list, so enabling
        // can load them again.
        loader.Enabled = false;
        Assert.All(loader.ResourceRefs, reference => Assert.Null(reference!.Resource));

        // The wait also ends when the object releases its bundles or is destroyed.
        LetIdleBundlesGo();
        loader.Enabled = true;
        wait = RoutineManager.Start(IAsyncResourceManager.WaitLoaded(holder));
        // Released while the bundles are still loading. The wait before this made sure they had
        // been unloaded, as loaded ones would end the routine without testing this case.
        loader.Enabled = false;
        Await(() => wait.IsDone);
        LetIdleBundlesGo();
        loader.Enabled = true;
        wait = RoutineManager.Start(IAsyncResourceManager.WaitLoaded(holder));
        EngineObject.DestroyNow(holder);
        Await(() => wait.IsDone);
    }

    [Fact]
    public void NewerLoadOfResourceDataReplacesThePendingOne()
    {
        var shown = new List<string>();
        var data = new ResourceData();
        // Starts a load that the next call replaces before it can finish, so its callback must
        // never run.
        Start(new ResourcePath("notes/pair", "a"), "overtaken");
        // With an empty first part, the second part is the path of the bundle itself, and its
        // single asset is loaded.
        Start(new ResourcePath("", "notes/third"), "latest");
        Assert.True(data.IsLoading);
        Await(() => !data.IsLoading);
        // Gives the overtaken load a few more frames in which a late callback would show up.
        StepFrames(5);
        Assert.Equal(["third for latest"], shown);
        Assert.Equal("third", data.GetAsset<Note>()!.Name);

        Start(new ResourcePath("notes/pair", "a"), "deleted");
        // Deleting cancels the pending load: its callback isn't called, and no asset is left.
        data.Delete();
        StepFrames(5);
        Assert.False(data.IsLoading || data.IsAssetLoaded());

        // If only the asset is missing, the callback isn't called. If the bundle is missing, the callback receives null.
        Start(new ResourcePath("notes/pair", "c"), "no asset");
        Await(() => !data.IsLoading);
        Start(new ResourcePath("notes/none", "a"), "no bundle");
        Await(() => !data.IsLoading);
        ExpectError("AssetBundle is null: ");
        // The missing bundle isn't kept, so another request for it would try again.
        LetIdleBundlesGo();
        Assert.False(Manager.HasResource("notes/none"));
        // An empty asset name takes the first asset of the bundle, here the note "a".
        Start(new ResourcePath("notes/pair", ""), "any");
        Await(() => !data.IsLoading);
        Assert.Equal(["third for latest", " for no bundle", "a for any"], shown);

        // The purpose is passed through the load and returned to the callback as its tag, which
        // tells apart the requests that got an answer. A null note leaves the name empty.
        void Start(ResourcePath path, string purpose) =>
            RoutineManager.Start(data.LoadAssetRoutine<Note>(path, (note, tag) => shown.Add($"{note?.Name} for {tag}"), purpose));
    }

    [Fact]
    public void NestedTemplateIsInstantiatedOnlyIfCompiled()
    {
        var template = new SceneObject("template");
        HierarchicalTemplateInstance nested = template.AddComponent<HierarchicalTemplateInstance>();
        var resource = new AsyncResource("Some/Template");
        // Puts the template into the resource directly, so this test needs no bundle and no load
        // routine.
        resource._SetAsset(template);
        IAsyncRef reference = resource.CreateNewRef();
        Assert.Null(reference.InstantiateAsset<SceneObject>());
        ExpectError("Nested Template error : template has not been compiled properly !");
        ExpectError("Failed to instantiate asset some/template");
        // Once a compiled object is set, that one is cloned in place of the template.
        nested._compiled = new SceneObject("whole");
        Assert.Equal("whole(Clone)", reference.InstantiateAsset<SceneObject>()!.Name);
        Assert.Null(reference.InstantiateAsset<Texture>());
    }

    [Fact]
    public void EqualResourcePathsAreSeparateDictionaryKeys()
    {
        ResourcePath one = new("a", "b");
        ResourcePath other = new("a", "b");
        Assert.Equal(one, other);
        // A dictionary compares hash codes before it calls Equals, so two entries mean that these
        // equal paths have different hash codes.
        Assert.Equal(2, new Dictionary<ResourcePath, int> { [one] = 1, [other] = 2 }.Count);
    }
}
