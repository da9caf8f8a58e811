using Zorvik.Serialization;

namespace Zorvik.MemoryProfiler;

/// <summary>
/// An object of the game with its incoming and outgoing references. The item only keeps the object alive while the snapshot is taken.
/// </summary>
public sealed class Item : ThingInMemory
{
    private const int Gone = -2;
    private const int NoArray = -1;

    [DontWrite, DontRead]
    public object? Instance;

    [DontWrite, DontRead]
    public WeakReference? WeakInstance;
    public string Name = "";
    public ItemType Type = null!;

    /// <summary>The first context, for example a scene, from which the object was reached.</summary>
    public Context? Context;

    /// <summary>All contexts from which the object was reached.</summary>
    public List<Context> Contexts;
    public DtdHashSet<ItemRef> InRefs;
    public DtdHashSet<ItemRef> OutRefs;
    public int Size;

    /// <summary>Length of the array when the snapshot was stored, or <see cref="Gone"/> or <see cref="NoArray"/>.</summary>
    [DtdSerializeField]
    private int _storedLength = Gone;

    public Item()
    {
        Contexts = [];
        InRefs = new DtdHashSet<ItemRef>(ItemRefEqualityComparer.Instance);
        OutRefs = new DtdHashSet<ItemRef>(ItemRefEqualityComparer.Instance);
    }

    /// <summary>Creates an item for a value type. References in the value are recorded for the object that contains the value.</summary>
    internal Item(object value, ItemType type)
    {
        Instance = value;
        Type = type;
        Contexts = null!;
        InRefs = null!;
        OutRefs = null!;
    }

    public bool IsAlive => Length != Gone;

    /// <summary>Whether the object no longer exists or is an empty array.</summary>
    public bool IsNull => Length is Gone or 0;

    public bool IsValid => !IsNull;

    int ThingInMemory.size => Size;
    string ThingInMemory.caption => Name;
    string ThingInMemory.group => Type.ToString();

    private int Length =>
        WeakInstance is null
            ? _storedLength
            : WeakInstance.Target switch
            {
                null => Gone,
                Array array => array.Length,
                _ => NoArray,
            };

    public override string ToString() => Describe("");

    internal string Describe(string label)
    {
        int length = Length;
        string state = length switch
        {
            Gone or 0 => "(null)",
            NoArray => "",
            _ => $"Array: {length}",
        };
        return $"{Name}{state}{(label.Length > 0 ? " : " : "")}{label}{(Context is null ? "" : $" -> ({Context})")}";
    }

    /// <summary>Keeps the current length for the snapshot's file, which doesn't contain the object itself.</summary>
    internal void StoreLength() => _storedLength = Length;
}
