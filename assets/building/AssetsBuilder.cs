namespace Zorvik.Assets;

/// <summary>The results of a build.</summary>
public sealed record BuildReport(
    IReadOnlyList<string> Built,
    IReadOnlyList<string> Failed,
    IReadOnlyList<string> EmptyReferences,
    TimeSpan Duration
);

/// <summary>Thrown when the disk is full or the game has no write access. The message is shown to the player.</summary>
public sealed class UnwritableContentException(string folder, Exception reason)
    : InvalidOperationException(
        // The end of the system's message names a file that players don't know.
        $"Kivo Racing can't keep its circuits, cars and sounds in\n{folder}\n\nMake room on that disk, or let the game write there. ({reason.Message.Split(" : ")[0]})",
        reason
    );

/// <summary>Builds all shipped content that isn't up to date.</summary>
public static class AssetsBuilder
{
    /// <summary>First argument of a child process, followed by the names of a piece and a platform.</summary>
    public const string PieceArgument = "--build-piece";

    private static IEnumerable<Type> AllPieces =>
        typeof(AssetsBuilder).Assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsAssignableTo(typeof(ContentPiece)));

    /// <summary>Updates a content folder. Must be called before the engine starts, or between two runs.</summary>
    public static BuildReport Build(string folder) => Build(folder, AllPieces, ContentStore.Shared);

    /// <summary>
    /// Updates a content folder. To build several pieces at once, the method starts the program again with <see cref="PieceArgument"/>. The program
    /// must then call <see cref="BuildPiece"/>.
    /// </summary>
    /// <param name="platform">The platform of the game that uses the folder.</param>
    /// <param name="progress">Called with the number of completed pieces and the number of all pieces.</param>
    public static BuildReport Build(string folder, global::Engine.Platform platform, Action<int, int> progress)
    {
        Device.Platform = platform;
        return Build(folder, AllPieces, ContentStore.Shared, new ChildBuilds(), progress);
    }

    /// <summary>
    /// Builds one piece in this child process and puts it into the machine's store. If this fails, the parent process builds the piece. Returns the
    /// exit code.
    /// </summary>
    public static int BuildPiece(string name, string platform)
    {
        Log.ToConsole = false;
        Device.Platform = Enum.Parse<global::Engine.Platform>(platform);
        new Thread(EndWithParent) { IsBackground = true }.Start();
        string folder = ContentStore.Shared.NewWorkFolder();
        try
        {
            // This fails early if the store can't be written.
            Directory.CreateDirectory(folder);
            Type[] pieces = [.. AllPieces];
            new AssetsBuild(folder, pieces, ContentStore.Shared).EnsureBuilt(pieces.Single(piece => AssetsBuild.NameOf(piece) == name));
            return 0;
        }
        catch (Exception error)
        {
            Log.Print($"{error}", isError: true);
            return 1;
        }
        finally
        {
            ContentStore.TryDelete(folder);
        }
    }

    private static void EndWithParent()
    {
        Console.OpenStandardInput().ReadByte();
        Environment.Exit(1);
    }

    internal static BuildReport Build(
        string folder,
        IEnumerable<Type> pieces,
        ContentStore? store = null,
        ChildBuilds? children = null,
        Action<int, int>? progress = null
    ) =>
        new AssetsBuild(folder, [.. pieces.OrderBy(static type => type.FullName, StringComparer.Ordinal)], store, children, progress).Run();
}
