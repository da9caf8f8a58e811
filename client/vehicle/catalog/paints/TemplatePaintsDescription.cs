using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Templates for car paints, by template id. A template doesn't belong to a particular car.</summary>
public sealed class TemplatePaintsDescription(int uniqueId) : StoredRecord, IUnique
{
    [DtdSerializeField]
    private int _uniqueID = uniqueId;

    [DtdSerializeField]
    private Dictionary<int, IPaintSettings> _templatePaintSettings = []; // Stored; nothing reads it.

    public TemplatePaintsDescription()
        : this(int.MaxValue) { }

    public int UniqueID
    {
        get => _uniqueID;
        set => _uniqueID = value;
    }

    public Dictionary<int, IPaintSettings> TemplatePaintSettings => _templatePaintSettings;
}
