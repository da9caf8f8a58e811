/*
 * Writes scenes and resources into a temporary content folder and loads them back, then edits
 * stored bundles to imitate other versions and damage. The constructor restarts the game loop on
 * that folder, which Ship and ShipScene fill afterwards. Level and Manager log their callbacks in
 * the shared list _calls, so that the scene test can compare their order. Edit rewrites single
 * files inside a bundle's archive for the tests of changed and missing content.
 */
using System.IO.Compression;
using System.Text;

namespace Zorvik.Tests.Bundles;

/// <summary>Scenes and resources from a content folder, and bundles whose content is older, newer or damaged.</summary>
public sealed class ContentTests : EngineTest
{
    private static readonly List<string> _calls = [];

    private sealed class Table : DataAsset
    {
        /// <summary>
        /// The default of 3 differs from the 7 that the edit test stores, so the result tells
        /// whether the field was read.
        /// </summary>
        [Authored]
        internal int Rows = 3;

        [Authored]
        internal string Title = "";

        [Authored(isOptional: false)]
        internal TextAsset? Words;

        [Authored]
        public Shader? Look;
    }

    private sealed class Level : Component
    {
        [Authored]
        internal bool Sleeps;

        /// <summary>
        /// Tells the whole hierarchy first and may then switch itself off, so a scene's root can be
        /// inactive as soon as it has loaded.
        /// </summary>
        protected override void OnWake()
        {
            _calls.Add($"{Name} wake");
            SceneObject.SendMessageRecursive("OnLevelPreLoad", bIncludeInactive: true);
            if (Sleeps)
                SceneObject.SetActive(false);
        }
    }

    private sealed class Manager : Component
    {
        /// <summary>
        /// Called by name through SendMessageRecursive, even on an inactive object that hasn't
        /// woken yet.
        /// </summary>
        private void OnLevelPreLoad() => _calls.Add($"{Name} told");

        protected override void OnWake() => _calls.Add($"{Name} wake");

        protected override void OnDestroy() => _calls.Add($"{Name} destroy");
    }

    public ContentTests()
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = Path.Combine(DataFolder, "content") });
        _calls.Clear();
    }

    private void Ship(string file, BundleWriter writer) => SafeFile.Write(Path.Combine(DataFolder, "content", file), writer.Write());

    /// <summary>
    /// Builds a root with an inactive child in an unloaded scene, so that neither wakes, and ships
    /// it as a scene bundle. The file is found under scenes/, while the scene's own path starts
    /// with Levels/.
    /// </summary>
    private void ShipScene(string name, bool sleeps)
    {
        Scene workshop = Scenes.Create("workshop");
        Scene before = Scenes.Active;
        workshop.IsLoaded = false;
        Scenes.Active = workshop;
        SceneObject root = new(name);
        SceneObject child = new($"{name} child");
        root.AddComponent<Level>().Sleeps = sleeps;
        child.Transform.SetParent(root.Transform);
        child.AddComponent<Manager>();
        child.SetActive(false);
        var scene = new BundleWriter($"scenes/{name}");
        scene.AddScene($"Levels/{name}", root);
        Ship($"scenes/{name}.bundle", scene);
        // The former scene becomes active again before the workshop is unloaded. Unloading may log
        // calls, so the list is cleared last.
        Scenes.Active = before;
        Scenes.Unload(workshop);
        _calls.Clear();
    }

    [Fact]
    public void SceneRootWakesFirstAndCanDeactivateItself()
    {
        ShipScene("Garage", sleeps: false);
        ShipScene("Track", sleeps: true);
        new SceneObject("old").AddComponent<Manager>();
        _calls.Clear();

        Scene garage = Scenes.Load("Levels/Garage")!;
        // A load that isn't additive destroys the old scene's objects before the new root wakes.
        // The child is told but doesn't wake, being inactive.
        Assert.Equal(["old destroy", "Garage wake", "Garage child told"], _calls);
        Assert.Same(garage, Scenes.Active);
        Assert.Equal([garage], Scenes.Loaded);
        garage.Roots[0].Transform.GetChild(0).SceneObject.SetActive(true);
        // Waking was only put off until the child became active.
        Assert.Equal("Garage child wake", _calls[^1]);

        // The last part of the path is enough to find the scene, in any case. It counts as loaded
        // only after the next frame.
        SceneLoading loading = Scenes.LoadInBackground("track", additive: true);
        Assert.Single(Scenes.Loaded);
        GameLoop.Step();
        Assert.True(loading.IsDone);
        Assert.Equal(("Track", "Levels/Track"), (loading.Scene!.Name, loading.Scene.Path));
        Assert.False(loading.Scene.Roots[0].ActiveInHierarchy);
        // An additive load leaves the active scene as it was.
        Assert.Same(garage, Scenes.Active);

        Scenes.UnloadInBackground(garage);
        GameLoop.Step();
        Assert.Equal([loading.Scene], Scenes.Loaded);
        // Loading the same scene again makes a second one instead of returning the first.
        Assert.NotSame(loading.Scene, Scenes.Load("Track", additive: true));

        Assert.Null(Scenes.Load("../Track"));
        Assert.Null(Scenes.Load("Nowhere"));
        ExpectError("there is no scene ../Track");
        ExpectError("there is no scene Nowhere");
    }

    [Fact]
    public void ResourcesAreFoundByPathAndTypeAndReloadedAfterUnloading()
    {
        var writer = new BundleWriter("resources/base");
        Table table = DataAsset.Create<Table>();
        table.Title = "leagues";
        // Two assets share one path, so the requested type decides which is returned.
        writer.Add("Tables/Leagues", table, new TextAsset("notes", [65]));
        Ship("resources/base.bundle", writer);

        Table first = Resources.Load<Table>("Tables/Leagues")!;
        Assert.Equal("A", Resources.Load<TextAsset>("Tables/Leagues")!.Text);
        Assert.Same(first, Resources.Load<Table>("Tables/Leagues"));
        // Resources need the full path, whereas a bundle also accepts the last part alone.
        Assert.Null(Resources.Load<Table>("Leagues"));
        Assert.Null(Resources.Load<SceneObject>("Tables/Leagues"));
        Resources.Unload(first);
        Assert.True(first == null);
        Assert.Equal("leagues", Resources.Load<Table>("Tables/Leagues")!.Title);
    }

    [Fact]
    public void UnusedAssetIsGarbageCollectedAndCanBeLoadedAgain()
    {
        var writer = new BundleWriter("tables");
        writer.Add("table", DataAsset.Create<Table>());
        ContentBundle bundle = ContentBundle.Open(writer.Write())!;
        // The table is loaded in a function of its own, so that no local variable here keeps it
        // alive. The bundle may then hold it only weakly, or the collection would not free it.
        WeakReference loaded = LoadAndForget();
        GC.Collect();
        Assert.False(loaded.IsAlive);
        Assert.NotNull(bundle.Load<Table>("table"));

        WeakReference LoadAndForget() => new(bundle.Load<Table>("table"));
    }

    /// <summary>
    /// Each case gives the text to replace, its replacement and a piece of the expected log line,
    /// or null if nothing may be logged. The last case removes all opening braces, which leaves
    /// invalid JSON.
    /// </summary>
    public static TheoryData<string, string, string?> Edits =>
        new()
        {
            // In the first case, a newer version of the game has replaced a field.
            { "\"Rows\":7", "\"Columns\":[1,{}]", null },
            { "\"Rows\":7", "\"Rows\":\"seven\"", "Rows" },
            { "ContentTests+Table", "ContentTests+Chair", "doesn't know" },
            { "ContentTests+Table", "Nothing", "doesn't know" },
            { "{", "", "damaged" },
        };

    [Theory]
    [MemberData(nameof(Edits))]
    public void StoredObjectOfAnotherVersionLoadsItsReadableFields(string old, string changed, string? line)
    {
        string warning = "";
        // Keeps the latest warning and ignores lines of other levels.
        Log.LineHandler listen = (message, _, level) => warning = level is LogLevel.Warning ? message : warning;
        Log.Written += listen;
        Table table = DataAsset.Create<Table>();
        table.Rows = 7;
        table.Title = "leagues";
        var writer = new BundleWriter("tables");
        writer.Add("table", table);
        ContentBundle bundle = ContentBundle.Open(Edit(writer.Write(), "objects/0.json", text => text.Replace(old, changed)))!;
        Table? loaded = bundle.Load<Table>("table");
        Log.Written -= listen;
        // An unknown type or unreadable JSON costs the whole object: null is returned and an error
        // is logged.
        if (line is "damaged" or "doesn't know")
        {
            Assert.Null(loaded);
            ExpectError(line);
            return;
        }
        // A field that is absent or unreadable keeps its default of 3, and the other fields are
        // still read.
        Assert.Equal((3, "leagues"), (loaded!.Rows, loaded.Title));
        // A field the type doesn't have is skipped silently; a value of the wrong kind gives a
        // warning that names its field.
        if (line is null)
            Assert.Empty(warning);
        else
            Assert.Contains(line, warning);
    }

    [Fact]
    public void LoadedAssetRefersToTheBuiltInShader()
    {
        Table table = DataAsset.Create<Table>();
        table.Look = BuiltInShaders.Glass;
        var writer = new BundleWriter("tables");
        writer.Add("table", table);
        // The shader is stored as a reference to the built-in one, so loading gives the same
        // object.
        Assert.Same(BuiltInShaders.Glass, ContentBundle.Open(writer.Write())!.Load<Table>("table")!.Look);
    }

    [Fact]
    public void FileMissingFromABundleIsReplacedByAStandIn()
    {
        Table table = DataAsset.Create<Table>();
        table.Words = new TextAsset("words", [65, 66]);
        var writer = new BundleWriter("tables");
        writer.Add("table", table);
        // Removes each file whose name starts with files/, while the objects that refer to them
        // remain.
        byte[] content = Edit(writer.Write(), "files/", null);
        Assert.Equal("", ContentBundle.Open(content)!.Load<Table>("table")!.Words!.Text);
        ExpectError("replaced by a stand-in");
    }

    /// <summary>Changes the files whose names start with the given text, or removes them if the change is null.</summary>
    private static byte[] Edit(byte[] bundle, string file, Func<string, string>? change)
    {
        // Starts empty and is then filled, because a stream made around the array couldn't grow.
        using var memory = new MemoryStream();
        memory.Write(bundle);
        // The archive writes its changes when disposed, so this block must end before ToArray;
        // leaveOpen keeps the memory stream usable until then.
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Update, leaveOpen: true))
        {
            // Copied to an array, since deleting and creating entries changes the collection.
            foreach (ZipArchiveEntry entry in zip.Entries.Where(entry => entry.FullName.StartsWith(file)).ToArray())
            {
                string text;
                // The reader is closed first, because an entry that is still open can't be
                // deleted.
                using (var reader = new StreamReader(entry.Open()))
                    text = reader.ReadToEnd();
                entry.Delete();
                if (change is null)
                    continue;
                // Catches an edit that no longer matches the stored text and would test nothing.
                Assert.NotEqual(text, change(text));
                using Stream stream = zip.CreateEntry(entry.FullName).Open();
                stream.Write(Encoding.UTF8.GetBytes(change(text)));
            }
        }
        return memory.ToArray();
    }
}
