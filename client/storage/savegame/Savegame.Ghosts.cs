using System.Collections;
using System.Globalization;

namespace Zorvik.Savegame;

// Ghosts: compressed recordings of the player's races.
public static partial class Savegame
{
    /// <summary>Maximum size of a compressed ghost, in bytes. Larger ones aren't saved.</summary>
    private const int MAX_GHOST_SIZE = 92160;

    private static readonly List<PendingGhost> _pendingGhosts = [];

    /// <summary>Compresses the ghost on another thread, and then writes it.</summary>
    public static void SaveGhost(byte[] bytes, int eventId, int raceId) =>
        RoutineManager.Start(SaveGhostRoutine(bytes, GenerateGhostPath(eventId, raceId)));

    /// <summary>Loads a ghost. Also reads uncompressed ghosts from earlier versions.</summary>
    public static LoadResult LoadGhost(out byte[]? bytes, int eventId, int raceId)
    {
        LoadResult result = LoadBytes(out bytes, GenerateGhostPath(eventId, raceId));
        if (result != LoadResult.Success)
            return result;
        try
        {
            bytes = Gzip.Decompress(bytes!);
        }
        catch (InvalidDataException error)
        {
            Logger.LogError(
                nameof(Savegame),
                $"Exception while decompressing ghost (probably an uncompressed ghost) : {error.Message}",
                error
            );
        }
        return result;
    }

    internal static string GenerateGhostPath(int eventId, int raceId) =>
        string.Create(CultureInfo.InvariantCulture, $"ghosts/{eventId}/ghost-{eventId}-{raceId}");

    private static IEnumerator SaveGhostRoutine(byte[] bytes, string path)
    {
        while (!GetAuthorizeSave())
            yield return null;
        Utils.InvokeEach(_onSaveBegin.Alive, static handler => handler());
        var ghost = new PendingGhost(bytes, path);
        _pendingGhosts.Add(ghost);
        ThreadPool.QueueUserWorkItem(ghost.Pack, null);
        while (!ghost.IsPacked)
            yield return null;
        if (_pendingGhosts.Contains(ghost))
            ghost.Save();
    }

    /// <summary>A ghost that is being compressed. If the game ends before this is done, the ghost is still saved.</summary>
    private sealed class PendingGhost(byte[] bytes, string path)
    {
        private readonly Lazy<byte[]> _packed = new(() => Gzip.Compress(bytes));

        public bool IsPacked => _packed.IsValueCreated;

        public void Pack(object? state) => _ = _packed.Value;

        public void Save()
        {
            _pendingGhosts.Remove(this);
            if (_packed.Value.Length <= MAX_GHOST_SIZE)
                SaveBytes(_packed.Value, path);
            _onSaveEnd.Alive?.Invoke();
        }
    }
}
