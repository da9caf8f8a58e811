using Zorvik.Serialization;

namespace Zorvik.MemoryProfiler;

/// <summary>
/// One object of the game, with whoever holds it and what it holds. Only while its snapshot is taken does the item keep it alive. Those of a
/// track's graph are others.
/// </summary>
public sealed class Item : ThingInMemory
{
    private const int Gone = -2, NoArray = -1;

    [DontWrite, DontRead] public object? Instance;
    [DontWrite, DontRead] public WeakReference? WeakInstance;
    public string Name = "";
    public ItemType Type = null!;

    /// <summary>The first of them.</summary>
    public Context? Context;

    /// <summary>All through which it was reached.</summary>
    public List<Context> Contexts;
    public DtdHashSet<ItemRef> InRefs, OutRefs;
    public int Size;

    /// <summary>The array's length, or one of the marks above, as it was when the snapshot was stored.</summary>
    [DtdSerializeField] private int _storedLength = Gone;

    public Item()
    {
        Contexts = [];
        (InRefs, OutRefs) = (new DtdHashSet<ItemRef>(ItemRefEqualityComparer.Instance), new DtdHashSet<ItemRef>(ItemRefEqualityComparer.Instance));
    }

    /// <summary>A value on the way to what it holds. It has no references of its own: they belong to the object around it.</summary>
    internal Item(object value, ItemType type)
    {
        (Instance, Type) = (value, type);
        (Contexts, InRefs, OutRefs) = (null!, null!, null!);
    }

    public bool IsAlive => Length != Gone;

    /// <summary>The object is gone, or an empty array.</summary>
    public bool IsNull => Length is Gone or 0;

    public bool IsValid => !IsNull;

    int ThingInMemory.size => Size;
    string ThingInMemory.caption => Name;
    string ThingInMemory.group => Type.ToString();

    private int Length => WeakInstance is null ? _storedLength : WeakInstance.Target switch { null => Gone, Array array => array.Length, _ => NoArray };

    public override string ToString() => Describe("");

    internal string Describe(string label)
    {
        int length = Length;
        string state = length switch { Gone or 0 => "(null)", NoArray => "", _ => $"Array: {length}" };
        return $"{Name}{state}{(label.Length > 0 ? " : " : "")}{label}{(Context is null ? "" : $" -> ({Context})")}";
    }

    /// <summary>The object itself isn't stored, but whether it lived is.</summary>
    internal void StoreLength() => _storedLength = Length;
}
