using System.ComponentModel;
using System.Diagnostics;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Sounds;

namespace Zorvik.Assets;

/// <summary>
/// Builds the slowest pieces in child processes, because the engine is single-threaded. The main build then takes the pieces from
/// <see cref="ContentStore.Shared"/>.
/// </summary>
internal sealed class ChildBuilds
{
    /// <summary>In bytes, for the largest piece.</summary>
    private const long MemoryPerChild = 1_000_000_000;

    /// <summary>A child process that takes longer is killed.</summary>
    private static readonly TimeSpan _maxDuration = TimeSpan.FromMinutes(5);

    /// <summary>
    /// Pieces that take more than two seconds to build. None of them uses another one. Those that quicker pieces use come first. The rest is sorted
    /// from slow to fast.
    /// </summary>
    private static readonly Type[] _slowPieces =
    [
        typeof(GameMusic),
        typeof(LoadingPictures),
        typeof(ArcadePhotographs),
        typeof(Skarfjall),
        typeof(PortLanterne),
        typeof(Valdoro),
        typeof(HollowSound),
        typeof(Karsholm),
        typeof(MirageFlats),
        typeof(MirageFlatsReverse),
        typeof(Larkmoor),
        typeof(LarkmoorReverse),
        typeof(CarPictures),
        typeof(CarLiveries),
        typeof(CarPhotographs),
        typeof(ServiceRules),
        typeof(CarPaintPictures),
        typeof(CatalogDatabase),
    ];

    private readonly Dictionary<Type, Task<Type>> _builds = [];

    public void Start(Func<Type, bool> isMissing)
    {
        // The memory in use is unknown before the first collection.
        GC.Collect();
        GCMemoryInfo memory = GC.GetGCMemoryInfo();
        // A child process keeps up to two processors busy. A single child process would cost more time than it saves.
        long maxByMemory = (memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes) / MemoryPerChild;
        int children = (int)Math.Min(Environment.ProcessorCount / 2, maxByMemory);
        if (children < 2)
            return;
        var free = new SemaphoreSlim(children);
        foreach (Type piece in _slowPieces.Where(isMissing))
            _builds[piece] = Build(piece, free);
    }

    /// <summary>Returns the pieces without a child process first, then the others in the order of their completion.</summary>
    public IEnumerable<Type> Order(IEnumerable<Type> pieces) =>
        pieces.Except(_builds.Keys).Concat(Task.WhenEach(_builds.Values).ToBlockingEnumerable().Select(static build => build.Result));

    public void Wait(Type piece) => _builds.GetValueOrDefault(piece)?.Wait();

    private static async Task<Type> Build(Type piece, SemaphoreSlim free)
    {
        await free.WaitAsync();
        try
        {
            string program = Environment.ProcessPath!;
            string[] arguments = [AssetsBuilder.PieceArgument, AssetsBuild.NameOf(piece), $"{Device.Platform}"];
            // Some debuggers start the game through the dotnet command.
            if (Path.GetFileNameWithoutExtension(program) == "dotnet")
                arguments = [Environment.GetCommandLineArgs()[0], .. arguments];
            // The child ends when its input closes, so it doesn't outlive this process.
            using Process child = Process.Start(
                new ProcessStartInfo(program, arguments)
                {
                    CreateNoWindow = true,
                    RedirectStandardInput = true,
                    RedirectStandardError = true,
                }
            )!;
            Task<string> errors = child.StandardError.ReadToEndAsync();
            using var limit = new CancellationTokenSource(_maxDuration);
            using (limit.Token.Register(child.Kill))
                await child.WaitForExitAsync();
            if (child.ExitCode != 0)
                Log.Warning($"{nameof(ChildBuilds)}: {AssetsBuild.NameOf(piece)} failed in its child process: {await errors}");
        }
        catch (Exception error) when (error is Win32Exception or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{nameof(ChildBuilds)}: {AssetsBuild.NameOf(piece)} is built without a child process: {error}");
        }
        finally
        {
            free.Release();
        }
        return piece;
    }
}
