/*
 * Checks what the memory profiler finds in the running process: references with their field names,
 * the contexts that keep objects alive, leaks after a scene was closed, and the files written from
 * all this. Most tests hang small objects on the static field _rootHolder or on scene objects,
 * call Take for a snapshot and look up items with Find, which goes by the text an object returns
 * from ToString. Dumpers pass a snapshot on to formaters, whose files are read back from Folder
 * after closing. HeapDumper works with snapshots of its own and writes directly to DataFolder.
 */
using System.Runtime.CompilerServices;
using System.Xml;
using Zorvik.MemoryProfiler;

namespace Zorvik.Tests.Core;

public sealed class MemoryProfilerTests : GameTest
{
    /// <summary>References most objects that the profiler has to find in these tests.</summary>
    private static Holder? _rootHolder;

    /// <summary>
    /// Start of the ring of links in the test for long chains. Being static, it makes the ring
    /// reachable for the profiler.
    /// </summary>
    private static Link? _chain;

    /// <summary>
    /// Referenced by this read-only field alone. Its item proves that such fields are read as well.
    /// </summary>
    private static readonly Holder _untouched = new() { Name = "never changed" };

    private static MemoryProfiler.MemoryProfiler Profiler => MemoryProfiler.MemoryProfiler.Instance;

    private string Folder => Path.Combine(DataFolder, MemoryProfiler.Tools.DefaultFolder);

    /// <summary>
    /// The objects to be found belong to classes of the test assembly, so that assembly is added to
    /// those the profiler includes.
    /// </summary>
    public MemoryProfilerTests() => Profiler.Options.IncludeAssemblies.Add("Zorvik.Tests");

    /// <summary>
    /// Static fields outlive a test. If they weren't cleared, the objects of one test would turn up
    /// in the snapshots of the next.
    /// </summary>
    public override void Dispose()
    {
        _rootHolder = null;
        _chain = null;
        base.Dispose();
    }

    [Fact]
    public void SnapshotListsReferencesWithTheirFields()
    {
        // This one object is reachable by several ways at once: a field, an array, a struct, a
        // dictionary, an iterator and a delegate. Each way needs its own handling in the profiler.
        var innerHolder = new Holder { Name = "inner" };
        _rootHolder = new Holder
        {
            Name = "outer",
            Other = innerHolder,
            Anything = new object[] { innerHolder },
            Inside = new Pocket { Content = innerHolder },
            ByNumber = { [7] = innerHolder },
            Numbers = [1, 2],
            Endless = CountForEver(innerHolder),
            Heard = innerHolder.Hear,
        };
        // A second handler turns the delegate into a list of handlers, in which the profiler still
        // has to find the one bound to the inner holder.
        _rootHolder.Heard += Ignore;
        SnapShot snapShot = Take();
        Item outer = Find(snapShot, "outer");
        Item inner = Find(snapShot, "inner");
        // These are the two direct references. A struct has no item of its own, so its field
        // appears under the holder as a path, while the array, dictionary, iterator and delegate
        // stand in between as separate objects.
        Assert.Equal(
            ["Other", "Inside.Content"],
            outer.OutRefs.Where(each => each.Item == inner).Select(static each => each.Field).OrderDescending()
        );
        // References also lead through a dictionary, and through the handlers of an event.
        Assert.Contains(inner.InRefs, static each => each.Field == ".value");
        Assert.Contains(inner.InRefs, static each => each.Field == "(inner.Hear)");
        Assert.Contains(snapShot.Items, static item =>
            item.InRefs.Any(static each => each.Field.StartsWith("(Static:", StringComparison.Ordinal))
        );
        // Strings and arrays of numbers can't refer to other objects and are left out, although
        // each holder has both.
        Assert.DoesNotContain(snapShot.Items, static item => item.Type.Name is "System.String" or "System.Int32[]");
        // The profiler doesn't enumerate sequences, which may be endless. It also reads read-only static fields.
        Assert.Contains(inner.InRefs, static each => each.Item.Type.Name.Contains(nameof(CountForEver), StringComparison.Ordinal));
        Assert.Contains(Find(snapShot, "never changed").InRefs, static each => each.Field == nameof(_untouched));
        // The item of the class that declares the static field is the one thing that refers to the
        // outer holder.
        Assert.Equal($"Type:{typeof(MemoryProfilerTests)}", outer.InRefs.Single().Item.Name);
        Assert.Equal($"outer -> ({ContextType.StaticFields})", outer.ToString());
        // The file exists but is empty, so no field failed to be read.
        Assert.Equal("", File.ReadAllText(Path.Combine(Folder, "MemoryDumper_ParseExceptions.txt")));
    }

    /// <summary>
    /// The editor folder counts as built-in unless excludeEditor is set. The resources folder
    /// counts even then, and an ordinary folder doesn't.
    /// </summary>
    [Theory]
    [InlineData("resources", true, true)]
    [InlineData("editor", false, true)]
    [InlineData("editor", true, false)]
    [InlineData("vehicles", false, false)]
    public void BuiltInAssetsAreRecognisedByTheirPath(string path, bool excludeEditor, bool isBuiltin) =>
        Assert.Equal(isBuiltin, MemoryProfiler.Tools.IsBuiltin(path, excludeEditor));

    [Fact]
    public void SnapshotDoesNotInitialiseUnusedClasses()
    {
        Take();
        Assert.False(IsAwake.Value);
    }

    [Fact]
    public void LongReferenceChainsAreDumpedAndSaved()
    {
        _chain = new Link(0);
        Link last = _chain;
        // A walk that calls itself for each link would need 100,000 nested calls here. The closing
        // reference to the first link also means that a walk must remember where it has been, or
        // it never ends.
        for (int i = 1; i < 100_000; i++)
        {
            last.Next = new Link(i);
            last = last.Next;
        }
        last.Next = _chain;
        SnapShot snapShot = Take();
        HashSet<Context?> contexts = [];
        snapShot.FindIndirectContexts(Find(snapShot, "0"), contexts);
        Assert.Equal([ContextType.StaticFields], contexts.Select(static context => context!.Type));
        // Counting replaces a huge file. Pushed tells how many entries were listed, and Open must
        // return to zero because each entry has to be closed again.
        var lines = new Counter();
        var dumper = new Dumper(snapShot, lines);
        dumper.DumpRefs(Find(snapShot, "0"), inOrOut: false);
        dumper.DumpOutRefsRec(Find(snapShot, "0"));
        dumper.Close();
        // The links form a ring. Only the first dump lists the first link again at the end.
        Assert.Equal((100_001 + 100_000, 0), (lines.Pushed, lines.Open));

        string before = Write(snapShot, "Before");
        string path = Path.Combine(DataFolder, "stored");
        SnapShot.Save(snapShot, path);
        SnapShot loaded = SnapShot.Load(path)!;
        // Both snapshots are written as text and compared, so whatever the dump shows must survive
        // saving and loading.
        Assert.Equal(before, Write(loaded, "After"));
        // A missing file gives null and logs an error that contains its name.
        Assert.Null(SnapShot.Load(Path.Combine(DataFolder, "none")));
        ExpectError("none");
    }

    [Fact]
    public void LeaksOfAClosedSceneAreFoundAfterItIsReopened()
    {
        Scene race = BuildRace();
        SnapShot during = Take();
        Assert.Empty(during.FindLeaks());
        Scenes.Unload(race);
        StepFrames(1);
        // The new scene has the same name and a car of the same kind, so the leaked wheel must be
        // told apart from a living one.
        Scenes.Create("Race").MoveHere(new SceneObject("Car", typeof(Wheel)));

        // The earlier snapshot is passed along, which lets the new one list the wheel of the
        // closed scene under the context of that scene.
        Profiler.TakeSnapShot(during);
        SnapShot after = Profiler.SnapShot!;
        Item wheel = Assert.Single(after.FindContext(ContextType.Scene, "Race")!.Items, static item =>
            item.Name == "Car (Wheel, destroyed)"
        );
        Assert.Equal(["keeper"], wheel.InRefs.Select(static each => each.Item.Name));
        Assert.Contains(wheel, after.FindLeaks());
        // Nothing refers to the tree after the unload, so it doesn't appear, unlike the wheel that
        // the keeper still holds.
        Assert.DoesNotContain(after.Items, static item => item.Name.StartsWith("Tree", StringComparison.Ordinal));
        // The leak ends with its last reference. The same snapshot then stops reporting it, so it
        // doesn't keep the object alive itself.
        _rootHolder!.Anything = null;
        GC.Collect();
        Assert.DoesNotContain(wheel, after.FindLeaks());
    }

    [Fact]
    public void CollectedAndUnusedItemsAreRemovedFromSnapshots()
    {
        CreateHolders();
        SnapShot snapShot = Take();
        Item keptItem = Find(snapShot, "kept");
        Item dropped = Find(snapShot, "dropped");
        _rootHolder!.Other = null;
        GC.Collect();
        // The item remembers its name and context after its object was collected, and the text
        // marks the missing object with (null).
        Assert.Equal($"dropped(null) -> ({ContextType.StaticFields})", dropped.ToString());
        snapShot.RemoveUnusedItems();
        Assert.Contains(keptItem, snapShot.Items);
        Assert.DoesNotContain(dropped, snapShot.Items);
        // Removing an item must also remove the references that point to it, or the kept item
        // would lead to one that is no longer in the list.
        Assert.DoesNotContain(keptItem.OutRefs, each => each.Item == dropped);
        // The items that represent classes are removed too, because nothing refers to them.
        Assert.DoesNotContain(snapShot.Items, static item => item.Name.StartsWith("Type:", StringComparison.Ordinal));
    }

    [Fact]
    public void EngineObjectsListTheirAssetsInSnapshots()
    {
        var texture = new Texture(2, 2) { Name = "Bark" };
        var material = new Material(BuiltInShaders.Surface) { Name = "Wood", MainTexture = texture };
        var tree = new SceneObject("Tree", typeof(MeshFilter), typeof(MeshRenderer), typeof(MeshCollider));
        tree.GetComponent<MeshRenderer>()!.SharedMaterial = material;
        tree.GetComponent<MeshCollider>()!.SharedMaterial = DataAsset.Create<PhysicsMaterial>();
        SnapShot snapShot = Take();
        Assert.Equal(["Textures"], Find(snapShot, "Bark (Texture)").InRefs.Select(static each => each.Field));
        Assert.Equal(
            ["Materials <- Tree (MeshRenderer)"],
            Find(snapShot, "Wood (Material)").InRefs.Select(static each => $"{each.Field} <- {each.Item.Name}")
        );
        // Two references differ just in their first letter. The ordinal order is needed for a
        // fixed sequence, in which capitals come first.
        Assert.Equal(
            ["SharedMaterial", "sharedMaterial"],
            Find(snapShot, "Tree (MeshCollider)").OutRefs.Select(static each => each.Field).Order(StringComparer.Ordinal)
        );

        EngineDumper.Instance.DumpResources();
        EngineDumper.Instance.Dump();
        EngineDumper.Instance.DumpAkaEngine();
        var inventory = new XmlDocument();
        inventory.Load(Path.Combine(Folder, "books.xml"));
        // The tree received filter, renderer and collider in this order, but the dump lists them
        // by name. The test doesn't sort the nodes, so it relies on the order in the file.
        Assert.Equal(
            ["Levels", "Engine.MeshCollider", "Engine.MeshFilter", "Engine.MeshRenderer"],
            inventory
                .DocumentElement!.ChildNodes.Cast<XmlNode>()
                .Select(static node => node.Name)
                .Where(static name => name == "Levels" || name.StartsWith("Engine.Mesh", StringComparison.Ordinal))
        );
    }

    [Fact]
    public void MemoryDumpsAreValidXmlForAnyTypeName()
    {
        // These names can't be used as they are: slashes and angle brackets aren't allowed in XML
        // names, a name can't begin with a digit, and generic types bring further special
        // characters.
        _rootHolder = new Holder
        {
            Name = "a/b <c> 1",
            Anything = new Dictionary<string, List<Holder>> { ["x"] = [new Holder { Name = "7" }] },
        };
        Profiler.Options.DumpMissingAssets = true;
        SnapShot snapShot = Take();
        // One dump feeds both files. The slash in the given names is replaced for the file system,
        // so a/b.txt is read back as a_b.txt.
        var all = new MetaFormater { Formaters = { new XmlFormater("a/b<c>.xml"), new TextFormater("a/b.txt") } };
        var dumper = new Dumper(snapShot, all);
        dumper.Dump();
        dumper.Dump(typeof(Holder));
        dumper.DumpLeaks();
        dumper.Close();
        // Loading throws if a file isn't well-formed, so no further assertion is needed.
        foreach (string file in Directory.GetFiles(Folder, "*.xml"))
            new XmlDocument().Load(file);
        Assert.Contains("   Zorvik.Tests", File.ReadAllLines(Path.Combine(Folder, "a_b.txt")));
    }

    [Fact]
    public void HeapDiffListsNewObjectsWithTheirReferences()
    {
        var keeper = new SceneObject("Keeper").AddComponent<Wheel>();
        keeper.Content.Add(new Holder { Name = "old" });
        List<HeapDumper.Snapshot> before = HeapDumper.CreateSnapShots();
        keeper.Content.Add(
            new Holder
            {
                Name = "new",
                Inside = new Pocket { Content = new Holder { Name = "newer" } },
            }
        );
        List<HeapDumper.Snapshot> after = HeapDumper.CreateSnapShots();
        // Comparing a snapshot with itself finds nothing new and leaves a single line in the file.
        HeapDumper.DumpDiff(before, before);
        Assert.Single(File.ReadAllLines(Path.Combine(DataFolder, "HeapDumper_Diff.xml")));

        HeapDumper.DumpDiff(before, after);
        var diff = new XmlDocument();
        diff.Load(Path.Combine(DataFolder, "HeapDumper_Diff.xml"));
        XmlNode newer = diff.SelectSingleNode("/*/*[@name='newer']")!;
        // Nested elements lead from the new object outwards to its holders: first the struct field
        // in the holder called new, then the list of the wheel.
        Assert.Equal(
            ["Inside.Content", "Content"],
            newer.SelectNodes(".//*")!.Cast<XmlElement>().Select(static holder => holder.GetAttribute("field"))
        );
        Assert.Null(diff.SelectSingleNode("/*/*[@name='old']"));
        HeapDumper.DumpType(after, typeof(Holder));
        var all = new XmlDocument();
        all.Load(Path.Combine(DataFolder, "HeapDumper_Holder.xml"));
        // The names come in alphabetical order, not in the order of creation, which began with
        // old.
        Assert.Equal(
            ["new", "newer", "old"],
            all.DocumentElement!.ChildNodes.Cast<XmlElement>().Select(static each => each.GetAttribute("name"))
        );
    }

    [Fact]
    public void MemoryPageShowsTheReferencesToAnObject()
    {
        _rootHolder = new Holder
        {
            Name = "outer",
            Other = new Holder { Name = "inner" },
        };
        var desk = new SceneObject("Desk").AddComponent<DeveloperDesk>();
        desk.ShowPage("Memory");
        // Captions of the buttons in the order in which they are pressed. The way leads from the
        // snapshot through context, assembly and class to an object and on to what refers to it.
        // It then writes files and turns to the outgoing references.
        string[] way =
        [
            "Snapshot",
            "StaticFields",
            "Zorvik.Tests",
            typeof(Holder).ToString(),
            "inner -> (StaticFields)",
            "outer : Other -> (StaticFields)",
            "Both as files",
            "What it holds",
        ];
        foreach (string button in way)
        {
            // Each press changes the page, so its labels are searched anew after two frames. First
            // throws if the caption isn't there, which names the step that failed.
            StepFrames(2);
            desk.GetComponentsInChildren<Label>().First(label => label.Text == button).GetComponentInParent<Button>()!.Clicked.Invoke();
        }
        StepFrames(2);
        Assert.Contains(desk.GetComponentsInChildren<Label>(), static label => label.Text == "inner : Other -> (StaticFields)");
        Assert.True(File.Exists(Path.Combine(Folder, "Item.xml")));
    }

    /// <summary>
    /// Starts from no earlier snapshot (null), so nothing of a previous one flows into the result.
    /// </summary>
    private static SnapShot Take()
    {
        Profiler.TakeSnapShot(null);
        return Profiler.SnapShot!;
    }

    /// <summary>
    /// Single throws if the name is missing or occurs twice, so names must be unique within a
    /// snapshot. New test objects must not reuse the name of _untouched either.
    /// </summary>
    private static Item Find(SnapShot snapShot, string name) => snapShot.Items.Single(item => item.Name == name);

    // An object may live until the method that created it returns. These methods must therefore not be inlined.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void CreateHolders() =>
        _rootHolder = new Holder
        {
            Name = "kept",
            Other = new Holder { Name = "dropped" },
        };

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static Scene BuildRace()
    {
        Scene race = Scenes.Create("Race");
        race.MoveHere(new SceneObject("Car", typeof(Wheel)));
        race.MoveHere(new SceneObject("Tree"));
        // The car was moved first and is therefore Roots[0]. The keeper's reference to its wheel
        // outlives the scene and becomes the leak.
        _rootHolder = new Holder { Name = "keeper", Anything = race.Roots[0].GetComponent<Wheel>() };
        return race;
    }

    private string Write(SnapShot snapShot, string name)
    {
        var dumper = new Dumper(snapShot, new TextFormater(name));
        dumper.Dump();
        // Closing comes before reading, so that the text is complete in the file.
        dumper.Close();
        return File.ReadAllText(Path.Combine(Folder, name));
    }

    private static void Ignore() { }

    /// <summary>
    /// Anything that enumerated this would hang. The iterator stores its argument before the first
    /// step, so the reference to the holder can be found without running it.
    /// </summary>
    private static IEnumerable<Holder> CountForEver(Holder what)
    {
        while (true)
            yield return what;
    }

    private struct Pocket
    {
        public Holder? Content;
    }

    private sealed class Link(int number)
    {
        public Link? Next;

        public override string ToString() => $"{number}";
    }

    /// <summary>
    /// Has one field for each kind of reference that the profiler must follow. ToString returns
    /// Name, which becomes the name of the item in snapshots.
    /// </summary>
    private sealed class Holder
    {
        public string Name = "";
        public Holder? Other;
        public object? Anything;
        public Pocket Inside;
        public Dictionary<int, Holder> ByNumber = [];
        public int[] Numbers = [];
        public IEnumerable<Holder>? Endless;
        public Action? Heard;

        public void Hear() { }

        public override string ToString() => Name;
    }

    private sealed class Wheel : Component
    {
        public readonly List<Holder> Content = [];
    }

    /// <summary>A class that isn't used yet, so the profiler must not initialise it.</summary>
    private static class Sleeper
    {
        public static readonly object Something = Wake();

        private static object Wake() => IsAwake.Value = true;
    }

    /// <summary>
    /// The flag has a class of its own, because reading a field of Sleeper would run the very
    /// initialiser that must not run.
    /// </summary>
    private static class IsAwake
    {
        public static bool Value;
    }

    /// <summary>
    /// Counts entries without writing them. Both overloads for items call the one for text, so each
    /// entry is counted once.
    /// </summary>
    private sealed class Counter : IFormater
    {
        public int Pushed;
        public int Open;

        public override void PushItem(Item item) => PushItem("");

        public override void PushItem(ItemRef itemRef) => PushItem("");

        public override void PushItem(string? text)
        {
            Pushed++;
            Open++;
        }

        public override void PopItem() => Open--;

        public override void Close() { }
    }
}
