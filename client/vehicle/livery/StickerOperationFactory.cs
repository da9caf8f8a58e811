/*
 * Writes an operation as its type, a separator and its own text, and on reading uses the type to
 * create the object that then reads the rest.
 */
using Zorvik.Rendering.Sticker;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>Converts sticker operations to text and back. The text begins with the type of the operation.</summary>
public static class StickerOperationFactory
{
    private const char SerializationSeparator = '$';

    /// <summary>
    /// Types other than Base all give a symmetry operation.
    /// </summary>
    public static IStickerOperation Instantiate(StickerOperationType type) =>
        type == StickerOperationType.Base ? new StickerOperation() : new StickerSymmetryOperation();

    public static string SerializeOperation(IStickerOperation operation) =>
        $"{operation.GetOperationType()}{SerializationSeparator}{operation._Serialize()}";

    public static IStickerOperation DeserializeOperation(string text)
    {
        string[] fields = text.Split(SerializationSeparator);
        if (fields.Length < 2 || !Enum.TryParse(fields[0], ignoreCase: true, out StickerOperationType type))
            throw new FormatException($"Unknown sticker type {fields[0]}");
        IStickerOperation operation = Instantiate(type);
        // Anything after a second separator is dropped, so an operation's own text must not
        // contain one.
        operation.Deserialize(fields[1]);
        return operation;
    }
}
