using System.Globalization;
using Zorvik.Core;
using Zorvik.UI;

namespace Zorvik.MemoryProfiler;

/// <summary>
/// The page of the <see cref="DeveloperDesk"/> for memory analysis. To find a leak, take a snapshot during a race, leave the race, and press "Leaks".
/// </summary>
internal sealed class MemoryPage(Action changed)
{
    private const int MaxRows = 60;
    private const int MaxLevels = 6;
    private const float Edge = 20f;
    private const string SnapShotFile = "Latest.snapshot";

    private static readonly Vector2 _position = new(620f, -Edge);

    /// <summary>The path from the root to the open node.</summary>
    private readonly Stack<TreeNode> _openPath = new();
    private readonly HashSet<TreeNode> _updated = [];
    private List<HeapDumper.Snapshot>? _previousHeap;
    private SceneObject? _screen;
    private TextField _type = null!;
    private string _typeName = "Texture";
    private int _firstRow;

    private static MemoryProfiler Profiler => MemoryProfiler.Instance;
    private static Options Options => Profiler.Options;
    private static string SnapShotPath =>
        Path.Combine(Directory.CreateDirectory(Path.Combine(Device.PersistentFolder, Tools.DefaultFolder)).FullName, SnapShotFile);

    /// <summary>Adds the page's controls.</summary>
    public void Fill(DeveloperWindow page)
    {
        page.Text(static () => Describe());
        page.Buttons(
            ("Snapshot", () => TakeSnapShot(null)),
            ("What is left of it", () => TakeSnapShot(GetRequiredSnapShot())),
            ("Collect garbage", GarbageUtility.Garbage)
        );
        page.Buttons(
            ("Contexts", ShowContexts),
            ("Assemblies", ShowAssemblies),
            ("Leaks", () => Write("Leaks", static dumper => dumper.DumpLeaks()))
        );
        page.Buttons(("All in a file", () => Write("SnapShot", static dumper => dumper.Dump())), ("Only what is used", RemoveUnusedItems));
        page.Buttons(("Store", () => SnapShot.Save(GetRequiredSnapShot(), SnapShotPath)), ("Load", Load));
        _type = page.Fields(("Type", _typeName))[0];
        page.Buttons(
            ("Who holds this type", () => Write(FindType().Name, dumper => dumper.Dump(FindType()))),
            ("In all the heap", () => HeapDumper.DumpType(CreateHeap(), FindType()))
        );
        page.Buttons(("Remember the heap", () => _previousHeap = CreateHeap()), ("What is new since", DumpDiff));
        page.Buttons(
            ("All resources", EngineDumper.Instance.DumpResources),
            ("Loaded objects", EngineDumper.Instance.Dump),
            ("By level", EngineDumper.Instance.DumpAkaEngine)
        );
        page.Toggles(
            ("Static fields", Options.ParseStaticFields, static isOn => Options.ParseStaticFields = isOn),
            ("File of missing assets", Options.DumpMissingAssets, static isOn => Options.DumpMissingAssets = isOn)
        );
        page.Toggles(
            ("Inside of everything", Options.ParseFieldsBaseTypes, static isOn => Options.ParseFieldsBaseTypes = isOn),
            ("Log of all fields", Options.DumpParsedFields, static isOn => Options.DumpParsedFields = isOn)
        );
        page.Toggles(("Times in the log", MemoryParser.LogParseTime, static isOn => MemoryParser.LogParseTime = isOn));
        page.Toggles(
            ("Also what is gone", Options.ShowInvalid, isOn => Change(() => Options.ShowInvalid = isOn)),
            ("Where it stands", Options.PingObjectOnSelection, isOn => Change(() => Options.PingObjectOnSelection = isOn))
        );
        page.Toggles(
            ("Contexts beside it", Options.ShowInOutContexts, isOn => Change(() => Options.ShowInOutContexts = isOn)),
            ("All contexts behind it", Options.ShowIndirectContexts, isOn => Change(() => Options.ShowIndirectContexts = isOn))
        );
    }

    /// <summary>Shows one level of the tree in a window beside the desk.</summary>
    public void ShowTree(Transform desk)
    {
        if (!_openPath.TryPeek(out TreeNode? open))
            return;
        _screen = DeveloperOverlay.Open(nameof(MemoryPage));
        _screen.Transform.SetParent(desk, keepWorldPlace: false);
        _screen.GetComponent<Canvas>()!.SortingOrder = DeveloperDesk.SortingOrder - 1;
        var page = new DeveloperWindow(
            _screen,
            "Memory",
            _position,
            new Vector2(Screen.Width - _position.X - Edge, Screen.Height - 2f * Edge)
        );
        if (_updated.Add(open) && open.Children.Count == 0)
            open.UpdateChildren();
        if (_openPath.Count > 1)
            page.Buttons(("Back", () => Change(() => _openPath.Pop())));
        if (FindItem(open) is { } item)
            FillItem(page, item);
        else
            page.Text(open.ToString() ?? "Snapshot");
        List<TreeNode> shown = open.Children.FindAll(static node => Options.ShowInvalid || (FindItem(node) is null or { IsValid: true }));
        for (int i = _firstRow; i < Math.Min(shown.Count, _firstRow + MaxRows); i++)
        {
            TreeNode node = shown[i];
            Label text = page.Buttons((node.ToString() ?? "", () => Open(node)))[0].GetComponentInChildren<Label>()!;
            text.Alignment = UiAnchor.MiddleLeft;
            text.Wraps = false;
        }
        if (shown.Count > _firstRow + MaxRows)
            page.Buttons(($"{shown.Count - _firstRow - MaxRows} more", () => Change(() => _firstRow += MaxRows, keepsRow: true)));
    }

    public void HideTree()
    {
        EngineObject.Destroy(_screen);
        _screen = null;
    }

    private void FillItem(DeveloperWindow page, Item item)
    {
        page.Text(item.ToString(), lines: 2);
        page.Text($"{item.Type}: {item.InRefs.Count} hold it, it holds {item.OutRefs.Count}", lines: 2);
        if (Options.PingObjectOnSelection && FindScenePath(item.WeakInstance?.Target) is { } place)
            page.Text(place, lines: 2);
        page.Text(string.Join(", ", item.Contexts));
        if (Options.ShowInOutContexts)
        {
            page.Text(
                string.Join(", ", item.InRefs.Concat(item.OutRefs).SelectMany(static each => each.Item.Contexts).Distinct()),
                lines: 2
            );
        }
        page.Buttons(
            ("Who holds it", () => Open(new InItemRefTreeNode(new ItemRef(item, "")))),
            ("What it holds", () => Open(new OutItemRefTreeNode(new ItemRef(item, ""))))
        );
        page.Buttons(("Both as files", () => WriteItem(item)), ("All behind both", () => WriteReferences(item)));
        if (!Options.ShowIndirectContexts)
            return;
        HashSet<Context?> contexts = [];
        GetRequiredSnapShot().FindIndirectContexts(item, contexts);
        page.Text(string.Join(", ", contexts), lines: 2);
    }

    private static string Describe()
    {
        string memory = string.Create(CultureInfo.InvariantCulture, $"{GC.GetTotalMemory(forceFullCollection: false) / 1048576.0:0} MB");
        return Profiler.SnapShot is { } taken ? $"{memory}, {taken.Items.Count} objects in {taken.Contexts.Count} contexts" : memory;
    }

    private static SnapShot GetRequiredSnapShot() => Profiler.SnapShot ?? throw new InvalidOperationException("There is no snapshot yet.");

    private void TakeSnapShot(SnapShot? previous)
    {
        _openPath.Clear();
        _updated.Clear();
        Profiler.TakeSnapShot(previous);
        ShowContexts();
    }

    private void Load()
    {
        Profiler.Show(SnapShot.Load(SnapShotPath));
        if (Profiler.SnapShot is not null)
            ShowContexts();
    }

    private void RemoveUnusedItems()
    {
        GetRequiredSnapShot().RemoveUnusedItems();
        ShowContexts();
    }

    private void ShowContexts() => Show(GetRequiredSnapShot().Contexts.Select(static context => new ContextNode(context)));

    private void ShowAssemblies() =>
        Show(
            GetRequiredSnapShot()
                .Items.Where(static item => item.IsValid)
                .GroupBy(static item => item.Type)
                .GroupBy(static type => type.Key.Assembly)
                .Select(static assembly => new AssemblyNode(assembly.Key, assembly))
        );

    private void Show(IEnumerable<TreeNode> children)
    {
        var root = new RootNode();
        root.Children.AddRange(children);
        Show(root);
    }

    private void Show(TreeNode root)
    {
        _openPath.Clear();
        _updated.Clear();
        Open(root);
    }

    private void Open(TreeNode node) =>
        Change(() =>
            _openPath.Push(node is ItemTreeNode { Children.Count: 0 } item ? new InItemRefTreeNode(new ItemRef(item.Item, "")) : node)
        );

    private void Change(Action change, bool keepsRow = false)
    {
        change();
        if (!keepsRow)
            _firstRow = 0;
        if (_type != null)
            _typeName = _type.Text;
        changed();
    }

    /// <summary>Writes a tree as text and XML files, and shows it.</summary>
    private void Write(string name, Action<Dumper> dump)
    {
        var tree = new NodeFormater();
        var all = new MetaFormater { Formaters = { tree, new TextFormater($"{name}.txt"), new XmlFormater($"{name}.xml") } };
        var dumper = new Dumper(GetRequiredSnapShot(), all) { MaxLevels = MaxLevels };
        try
        {
            dump(dumper);
            dumper.WriteLineDumpLog(name);
        }
        finally
        {
            dumper.Close();
        }
        Logger.Log(nameof(MemoryProfiler), $"{name} was written to {Path.GetDirectoryName(SnapShotPath)}");
        Show(tree.RootNode);
    }

    private void WriteItem(Item item)
    {
        Write("Item", dumper =>
        {
            Under("Who holds it", () => dumper.DumpContexts(item, inOrOut: true));
            Under("What it holds", () => dumper.DumpContexts(item, inOrOut: false));
            Under("Its contexts", () => dumper.DumpDirectContexts(item));
            Under("Contexts of all behind it", () => dumper.DumpIndirectContexts(item));

            void Under(string title, Action write)
            {
                dumper.PushItem(title);
                write();
                dumper.PopItem();
            }
        });
    }

    private void WriteReferences(Item item)
    {
        Write("Around", dumper =>
        {
            dumper.DumpInRefsRec(item);
            dumper.DumpOutRefsRec(item);
        });
    }

    private static List<HeapDumper.Snapshot> CreateHeap()
    {
        GC.Collect();
        HeapDumper.MaxLevels = MaxLevels;
        return HeapDumper.CreateSnapShots();
    }

    private void DumpDiff() =>
        HeapDumper.DumpDiff(
            _previousHeap ?? throw new InvalidOperationException("There is no earlier heap to compare with."),
            CreateHeap()
        );

    private Type FindType()
    {
        string name = _type.Text.Trim();
        return AppDomain
            .CurrentDomain.GetAssemblies()
            .Where(Tools.IsOwnAssembly)
            .SelectMany(static assembly => assembly.GetTypes())
            .FirstOrDefault(type => name.Equals(type.Name, StringComparison.OrdinalIgnoreCase) || name == type.FullName)
            ?? throw new InvalidOperationException($"There is no type \"{name}\".");
    }

    private static Item? FindItem(TreeNode node) =>
        node switch
        {
            ItemTreeNode item => item.Item,
            ItemRefTreeNode reference => reference.ItemRef.Item,
            _ => null,
        };

    /// <summary>Returns an object's path in its scene.</summary>
    private static string? FindScenePath(object? instance)
    {
        SceneObject? at = instance as SceneObject ?? (instance as Component)?.SceneObject;
        if (at == null)
            return null;
        string place = at.Name;
        for (Transform? above = at.Transform.Parent; above is not null; above = above.Parent)
            place = $"{above.Name}/{place}";
        return $"{at.Scene.Name}: {place}";
    }
}
