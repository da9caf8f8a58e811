using System.Diagnostics;
using System.Globalization;
using BinaryReader = Zorvik.Serialization.BinaryReader;
using BinaryWriter = Zorvik.Serialization.BinaryWriter;

namespace Zorvik.MemoryProfiler;

/// <summary>All objects of the game at one moment.</summary>
public sealed class SnapShot
{
    public List<Item> Items = [];
    public List<Context> Contexts = [];

    /// <summary>A serializer for snapshots. It doesn't use recursion, because reference chains can be very long.</summary>
    private static DtdSerializer Serializer => new EngineDtdSerializer(buildMode: false, inGameEditor: false, version: 1);

    public static bool IsNotValid(ItemRef itemRef) => !itemRef.Item.IsValid;

    public static void Save(SnapShot snapShot, Stream stream)
    {
        foreach (Item item in snapShot.Items)
            item.StoreLength();
        foreach (Context context in snapShot.Contexts)
            context.UpdateClosed();
        using var writer = new BinaryWriter(stream);
        Serializer.Serialize(writer, snapShot);
    }

    /// <summary>Loads a snapshot, or returns null if the stream contains something else.</summary>
    public static SnapShot? Load(Stream stream)
    {
        using var reader = new BinaryReader(stream);
        var loaded = Serializer.Deserialize<SnapShot>(reader);
        loaded?.FillContexts();
        return loaded;
    }

    public static void Save(SnapShot snapShot, string filePath)
    {
        try
        {
            using FileStream file = File.Create(filePath);
            Save(snapShot, file);
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            Log.Error(error.Message, error);
        }
    }

    public static SnapShot? Load(string filePath)
    {
        try
        {
            using FileStream file = File.OpenRead(filePath);
            return Load(file);
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            Log.Error(error.Message, error);
            return null;
        }
    }

    public Context? FindContext(ContextType kind, string name) => Contexts.Find(context => context.Type == kind && context.Name == name);

    /// <summary>Removes items that no longer exist or aren't referenced.</summary>
    public void RemoveUnusedItems()
    {
        long start = Stopwatch.GetTimestamp();
        Items.RemoveAll(static item => !item.IsValid);
        // Go backwards, because IsUsed changes an item's context after reading those of the objects that reference it. These objects are usually
        // earlier in the list, so their contexts are still unchanged.
        var used = new List<Item>(Items.Count);
        for (int i = Items.Count - 1; i >= 0; i--)
            if (IsUsed(Items[i]))
                used.Add(Items[i]);
        used.Reverse();
        Items = used;
        FillContexts();
        Log.Info(string.Create(CultureInfo.CurrentCulture, $"RemoveUnusedItems in {Stopwatch.GetElapsedTime(start).TotalSeconds} s"));
    }

    /// <summary>Adds the <see cref="Item.Context"/> of an item and of all objects that the item references, directly or indirectly.</summary>
    public void FindIndirectContexts(Item item, HashSet<Context?> contexts)
    {
        contexts.Add(item.Context);
        var visited = new HashSet<ItemRef>(ItemRefEqualityComparer.Instance);
        var waiting = new Stack<Item>([item]);
        while (waiting.TryPop(out Item? next))
        {
            foreach (ItemRef reference in next.OutRefs)
            {
                if (!visited.Add(reference))
                    continue;
                contexts.Add(reference.Item.Context);
                waiting.Push(reference.Item);
            }
        }
    }

    /// <summary>Returns the objects that still exist although their scene was closed, and the objects that reference them.</summary>
    public List<Item> FindLeaks()
    {
        foreach (Context context in Contexts)
            context.UpdateClosed();
        return Items.FindAll(static item => item.Context is not null && item.IsValid && (IsOfClosed(item) || ReferencesClosed(item)));

        static bool IsOfClosed(Item item) => item.Contexts.Exists(static context => context.Closed);

        static bool ReferencesClosed(Item item) =>
            item.OutRefs.Any(static reference => reference.Item.IsValid && IsOfClosed(reference.Item));
    }

    internal void FillContexts()
    {
        foreach (Context context in Contexts)
            context.ClearItems();
        foreach (Item item in Items)
        {
            foreach (Context context in item.Contexts)
                context.AddItem(item);
        }
    }

    /// <summary>Returns whether an item is referenced. Replaces the item's contexts with the contexts of the referencing objects.</summary>
    private static bool IsUsed(Item item)
    {
        if (!item.IsValid)
            return false;
        item.InRefs.RemoveWhere(IsNotValid);
        item.OutRefs.RemoveWhere(IsNotValid);
        item.Contexts.Clear();
        foreach (ItemRef holder in item.InRefs)
            if (holder.Item.Context is { } context && !item.Contexts.Contains(context))
                item.Contexts.Add(context);
        if (item.Contexts.Count == 0)
            return false;
        if (item.Context is null || !item.Contexts.Contains(item.Context))
            item.Context = item.Contexts[0];
        return true;
    }
}
