/*
 * Holds a tyre compound's id and display data, and makes the copies with which seasons are
 * duplicated.
 */
using Zorvik.Catalogs;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>A tyre compound of a season.</summary>
public sealed class KivoTire(int uniqueID) : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal LocalizedString _name = new();

    [DtdSerializeField]
    internal Color _colorCode = Color.Magenta; // Stored; nothing reads it.

    [DtdSerializeField]
    internal float _hardnessIndicator; // Stored; nothing reads it.

    public int UniqueID => _uniqueID;
    public LocalizedString Name => _name;
    public Color ColorCode => _colorCode;
    public float HardnessIndicator => _hardnessIndicator;

    /// <summary>
    /// Copies field by field, so any object that a field refers to is shared with the source.
    /// </summary>
    public KivoTire Copy() => (KivoTire)MemberwiseClone();

    public KivoTire Copy(int uniqueID)
    {
        // The new id goes to the copy, so the source still matches its dictionary key.
        KivoTire copy = Copy();
        copy._uniqueID = uniqueID;
        return copy;
    }
}
