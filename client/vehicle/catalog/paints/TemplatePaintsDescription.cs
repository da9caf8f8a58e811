using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Templates for the paints of cars, by their ids. They belong to no car themselves.</summary>
public sealed class TemplatePaintsDescription(int uniqueId) : StoredRecord, IUnique
{
    [DtdSerializeField] private int _uniqueID = uniqueId;
    [DtdSerializeField] private Dictionary<int, IPaintSettings> _templatePaintSettings = []; // Stored; nothing reads it.

    public TemplatePaintsDescription() : this(int.MaxValue)
    {
    }

    public int UniqueID { get => _uniqueID; set => _uniqueID = value; }
    public Dictionary<int, IPaintSettings> TemplatePaintSettings => _templatePaintSettings;
}
