/*
 * Holds the ordered operations of a livery together with its smoothing settings, and copies,
 * compares and stores them as a unit. The text contains the settings first and then one field for
 * each operation; derived classes convert single operations through `SerializeOperation` and
 * `DeserializeOperation`. Reading starts from an empty livery and returns to one if the text is
 * damaged. Changes are found by asking both the list and its operations.
 */
using System.Runtime.CompilerServices;
using Zorvik.Serialization;

namespace Zorvik.Rendering.Sticker;

/// <summary>A livery: the operations that draw it to the car's texture, in order.</summary>
public abstract partial class IStickerDescription : IStickerSerializable
{
    private const char SerializationSeparator = '#';
    /// <summary>
    /// Field 1 contains the settings and the operations start at field 2. `Deserialize` also uses
    /// this as the number of fields a text needs, so a livery without operations is valid.
    /// </summary>
    private const int FirstOperationField = 2;

    [DtdSerializeField]
    private DirtyList<IStickerOperation> _operations = new();

    [DtdSerializeField]
    private AntialiasingSettings _AASettings = new();

    public DirtyList<IStickerOperation> Operations
    {
        get => _operations;
        set => _operations = value;
    }

    public AntialiasingSettings AASettings
    {
        get => _AASettings;
        set => _AASettings = value;
    }

    public bool IsEmpty() => Operations.Count == 0;

    public void RemoveOperation(IStickerOperation operation) => Operations.Remove(operation);

    /// <summary>
    /// The list can't see edits inside an operation, so each one is asked too. `AASettings` has no
    /// such flag, and a change to it doesn't show here.
    /// </summary>
    public bool IsDirty() => Operations.IsDirty() || Operations.Exists(static operation => operation.IsDirty());

    public void _CleanDirty()
    {
        Operations.CleanDirty();
        foreach (IStickerOperation operation in Operations)
            operation._CleanDirty();
    }

    /// <summary>
    /// Creates new objects and doesn't empty the old ones, so code that still holds the former list
    /// or settings keeps their content.
    /// </summary>
    public void Clear()
    {
        AASettings = new AntialiasingSettings();
        Operations = new DirtyList<IStickerOperation>();
    }

    public IStickerDescription Clone()
    {
        // Creates the same derived type, which `Equals` requires. That type needs a public
        // constructor without parameters.
        var clone = (IStickerDescription)Activator.CreateInstance(GetType())!;
        clone.AASettings = AASettings.Clone();
        foreach (IStickerOperation operation in Operations)
            clone.Operations._CleanAdd(operation.Clone());
        return clone;
    }

    public virtual string Serialize() =>
        StickerText.Join(SerializationSeparator, [AASettings.Serialize(), .. Operations.ConvertAll(SerializeOperation), ""]);

    /// <summary>Reads the livery from a text. An invalid text results in an empty livery.</summary>
    public virtual void Deserialize(string text)
    {
        // Without this, the operations would be added to those of the previous livery.
        Clear();
        try
        {
            string[] fields = StickerText.Split(text, SerializationSeparator, FirstOperationField, GetType());
            AASettings.Deserialize(fields[1]);
            foreach (string field in fields.Skip(FirstOperationField))
                if (field.Length > 0)
                    Operations._CleanAdd(DeserializeOperation(field));
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            // Removes what was read before the error. If the third operation is invalid, the first
            // two are dropped as well, so a livery is never partly loaded from a damaged text.
            Clear();
            Logger.LogError(GetType().Name, $"Skipped a damaged livery: {error.Message}", error);
        }
    }

    /// <summary>
    /// Must report an invalid text with a `FormatException` or `OverflowException`. `Deserialize`
    /// passes other exceptions on to its caller.
    /// </summary>
    protected abstract IStickerOperation DeserializeOperation(string text);
    protected abstract string SerializeOperation(IStickerOperation operation);

    /// <summary>
    /// The order counts: the same operations in another order draw a different livery and aren't
    /// equal.
    /// </summary>
    public override bool Equals(object? obj) =>
        obj is IStickerDescription other
        && other.GetType() == GetType()
        && AASettings.Equals(other.AASettings)
        && Operations.ToArray().SequenceEqual(other.Operations.ToArray());

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
