using System.Runtime.CompilerServices;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Racing.Rendering;

/// <summary>Provides the visible parts of a track: the sections of a circuit's scene, called trunks, or the blocks of a generated track.</summary>
public class TrackGraphicsHelper : Engine.Component
{
    /// <summary>Weak, so that the trunks are released with their track.</summary>
    private static readonly ConditionalWeakTable<Track, KivoTrackTrunks> _trunks = [];

    public static bool HasInstance => Trunks is not null || CurrentTrack.HasInstance;
    public static bool IsStreaming => Trunks is null && CurrentTrack.IsStreaming;
    public static int TrackElementCount => Trunks?.Count ?? CurrentTrack.BlockCount;

    /// <summary>The trunks of the current track, if its scene is divided into them.</summary>
    private static KivoTrackTrunks? Trunks
    {
        get
        {
            if (Track.Current is not { } track)
                return null;
            KivoTrackTrunks trunks = _trunks.GetValue(track, static track => new KivoTrackTrunks(track));
            return trunks.Root != null ? trunks : null;
        }
    }

    public static int GetTrackElementUID(int index) => index;

    public static Renderer[]? GetCurrentTrackRenderer(int index, bool allowInactive)
    {
        if (!TryGetElement(index, out SceneObject? element))
            return null;
        return element?.GetComponentsInChildren<Renderer>(allowInactive) ?? [];
    }

    /// <summary>Adds the renderers of one part to a list.</summary>
    public static void GetCurrentTrackRenderer(int index, bool allowInactive, List<Renderer> renderers)
    {
        if (TryGetElement(index, out SceneObject? element))
            element?.GetComponentsInChildren(renderers, allowInactive);
    }

    private static bool TryGetElement(int index, out SceneObject? element)
    {
        element = null;
        if (Trunks is not { } trunks)
        {
            element = CurrentTrack.GetBlockRootMesh(index);
            return true;
        }
        if ((uint)index >= (uint)trunks.Count)
        {
            Logger.LogError(nameof(TrackGraphicsHelper), $"Cannot get renderer of trunk {index}. Max is {trunks.Count}");
            return false;
        }
        element = trunks[index];
        return true;
    }
}
