namespace Zorvik.Assets;

/// <summary>What a build did.</summary>
public sealed record BuildReport(IReadOnlyList<string> Built, IReadOnlyList<string> Failed, IReadOnlyList<string> EmptyReferences,
    TimeSpan Duration);

/// <summary>The disk is full, or the game mustn't write there. The text is for whoever wants to play.</summary>
public sealed class UnwritableContentException(string folder, Exception reason) : InvalidOperationException(
    // The system's own words name a file that nobody knows.
    $"Kivo Racing can't keep its circuits, cars and sounds in\n{folder}\n\nMake room on that disk, or let the game write there. ({reason.Message.Split(" : ")[0]})", reason);

/// <summary>Makes everything that the game ships, as far as it is stale.</summary>
public static class AssetsBuilder
{
    /// <summary>Brings a content folder up to date. Call it before the engine starts, or between two runs.</summary>
    public static BuildReport Build(string folder) => Build(folder, typeof(AssetsBuilder).Assembly.GetTypes()
        .Where(static type => !type.IsAbstract && type.IsAssignableTo(typeof(ContentPiece))), ContentStore.OfThisMachine);

    internal static BuildReport Build(string folder, IEnumerable<Type> pieces, ContentStore? store = null) =>
        new AssetsBuild(folder, [.. pieces.OrderBy(static type => type.FullName, StringComparer.Ordinal)], store).Run();
}
