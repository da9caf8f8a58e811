namespace Zorvik.MemoryProfiler;

/// <summary>Writes parts of a snapshot as trees. The formatter defines the output format.</summary>
public sealed class Dumper
{
    private const string DumpLogFile = "MemoryDumper_DumpLog.txt";
    private const string DumpExceptionsFile = "MemoryDumper_DumpExceptions.txt";

    private readonly SnapShot _snapShot;
    private readonly TextWriter _dumpLogWriter = Tools.CreateTextWriter(DumpLogFile, Tools.DefaultFolder);
    private readonly TextWriter _dumpExceptionsWriter = Tools.CreateTextWriter(DumpExceptionsFile, Tools.DefaultFolder);
    private readonly IFormater _formater;
    private readonly bool _ignoreDead = true;

    public Dumper(SnapShot snapShot, IFormater formater) => (_snapShot, _formater) = (snapShot, formater);

    /// <summary>Maximum length of the reference chains that <see cref="DumpRefs"/> follows. Without a limit, the output can become huge.</summary>
    public int MaxLevels { get; init; } = int.MaxValue;

    /// <summary>
    /// Writes the items that still exist, grouped by context, assembly and type. A context contains all objects that were reached from one set of
    /// roots, such as a scene.
    /// </summary>
    public void Dump()
    {
        foreach (Context context in _snapShot.Contexts)
        {
            PushItem($"{context.Type} {context.Name}");
            DumpItemsByAssembliesAndTypes(context.Items);
            PopItem();
        }
    }

    /// <summary>Writes each object of a type or a derived type, with the objects that reference it.</summary>
    public void Dump(Type type)
    {
        try
        {
            foreach (Item item in _snapShot.Items)
            {
                // A snapshot from a file only contains type names, so derived types aren't found.
                if (
                    item.IsNull
                    || !(item.WeakInstance is { } weak ? type.IsInstanceOfType(weak.Target) : item.Type.FullName == type.FullName)
                )
                    continue;
                PushItem(item);
                DumpRefs(item, inOrOut: true);
                PopItem();
            }
        }
        catch (Exception error)
        {
            WriteLineDumpException(error);
        }
    }

    public void DumpLeaks() => DumpItemsByTypes(_snapShot.FindLeaks());

    public void DumpItemsByTypes(IEnumerable<Item> items)
    {
        foreach (IGrouping<ItemType, Item> type in FindItemsByTypes(items).OrderBy(static type => type.Key.Name))
            DumpType(type);
    }

    public void DumpItemsByAssembliesAndTypes(IEnumerable<Item> items)
    {
        foreach (IGrouping<string, IGrouping<ItemType, Item>> assembly in FindItemsByTypes(items).GroupBy(static type => type.Key.Assembly))
        {
            PushItem(assembly.Key);
            foreach (IGrouping<ItemType, Item> type in assembly.OrderBy(static type => type.Key.Name))
                DumpType(type);
            PopItem();
        }
    }

    public IEnumerable<IGrouping<ItemType, Item>> FindItemsByTypes(IEnumerable<Item> items) =>
        items.Where(item => !_ignoreDead || item.IsAlive).GroupBy(static item => item.Type);

    /// <param name="inOrOut">True for incoming references, false for outgoing ones.</param>
    public void DumpRefs(Item item, bool inOrOut)
    {
        var root = new ItemRefTreeNode();
        foreach (ItemRef top in Choose(item, inOrOut))
        {
            if (_ignoreDead && !top.Item.IsAlive)
                continue;
            var node = new ItemRefTreeNode(top);
            root.Children.Add(node);
            Expand(node, inOrOut);
        }
        PushChildren(root);
    }

    public void DumpContexts(Item item, bool inOrOut) => DumpRefs(item, inOrOut);

    public void DumpDirectContexts(Item item) => item.Contexts.ForEach(WriteContext);

    /// <summary>Writes the first context of the item and of all objects that the item references, directly or indirectly.</summary>
    public void DumpIndirectContexts(Item item)
    {
        HashSet<Context?> contexts = [];
        _snapShot.FindIndirectContexts(item, contexts);
        foreach (Context? context in contexts)
            WriteContext(context);
    }

    /// <summary>Writes all direct and indirect references to the item, each once.</summary>
    public void DumpInRefsRec(Item item) => DumpRefsRec(item, inOrOut: true);

    /// <summary>Writes all direct and indirect references from the item to other objects, each once.</summary>
    public void DumpOutRefsRec(Item item) => DumpRefsRec(item, inOrOut: false);

    public void PushItem(Item item) => _formater.PushItem(item);

    public void PushItem(ItemRef itemRef) => _formater.PushItem(itemRef);

    public void PushItem(string? text) => _formater.PushItem(text);

    public void PopItem() => _formater.PopItem();

    public void WriteLineDumpLog(string text) => _dumpLogWriter.WriteLine(text);

    public void WriteLineDumpException(Exception exception)
    {
        _dumpExceptionsWriter.WriteLine(exception);
        _dumpExceptionsWriter.Flush();
    }

    public void Close()
    {
        _dumpLogWriter.Dispose();
        _dumpExceptionsWriter.Dispose();
        _formater.Close();
    }

    private static DtdHashSet<ItemRef> Choose(Item item, bool inOrOut) => inOrOut ? item.InRefs : item.OutRefs;

    private void DumpType(IGrouping<ItemType, Item> type)
    {
        PushItem(type.Key.ToString());
        foreach (Item item in type.OrderBy(static item => item.Name))
        {
            PushItem(item);
            PopItem();
        }
        PopItem();
    }

    private void WriteContext(Context? context)
    {
        if (context is null)
            return;
        PushItem(context.ToString());
        PopItem();
    }

    /// <summary>Adds the references below a top-level reference. Each appears once, where it is found first.</summary>
    private void Expand(ItemRefTreeNode top, bool inOrOut)
    {
        var visited = new HashSet<ItemRef>(ItemRefEqualityComparer.Instance);
        var waiting = new Stack<(List<ItemRefTreeNode> Nodes, int Level)>([([top], 1)]);
        while (waiting.TryPop(out (List<ItemRefTreeNode> Nodes, int Level) next))
        {
            if (next.Level >= MaxLevels)
                continue;
            foreach (ItemRefTreeNode node in next.Nodes)
            {
                List<ItemRefTreeNode> made = [];
                foreach (ItemRef each in Choose(node.ItemRef.Item, inOrOut))
                    if (!(_ignoreDead && !each.Item.IsAlive) && visited.Add(each))
                        made.Add(new ItemRefTreeNode(each));
                node.Children.AddRange(made);
                if (made.Count > 0)
                    waiting.Push((made, next.Level + 1));
            }
        }
    }

    /// <summary>Writes the children without recursion, because reference chains can be longer than the call stack allows.</summary>
    private void PushChildren(TreeNode root)
    {
        var open = new Stack<IEnumerator<TreeNode>>([root.Children.GetEnumerator()]);
        while (open.Count > 0)
        {
            if (open.Peek().MoveNext())
            {
                var node = (ItemRefTreeNode)open.Peek().Current;
                PushItem(node.ItemRef);
                open.Push(node.Children.GetEnumerator());
            }
            else
            {
                open.Pop();
                if (open.Count > 0)
                    PopItem();
            }
        }
    }

    private void DumpRefsRec(Item item, bool inOrOut)
    {
        var visited = new HashSet<ItemRef>(ItemRefEqualityComparer.Instance);
        var open = new Stack<IEnumerator<ItemRef>>([((IEnumerable<ItemRef>)Choose(item, inOrOut)).GetEnumerator()]);
        while (open.Count > 0)
        {
            if (!open.Peek().MoveNext())
            {
                open.Pop();
                if (open.Count > 0)
                    PopItem();
            }
            else if (visited.Add(open.Peek().Current))
            {
                PushItem(open.Peek().Current);
                open.Push(((IEnumerable<ItemRef>)Choose(open.Peek().Current.Item, inOrOut)).GetEnumerator());
            }
        }
    }
}
