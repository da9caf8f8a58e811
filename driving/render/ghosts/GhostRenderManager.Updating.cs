/*
 * Drives the ghosts with coroutines. Each pass of UpdateOperation drops ghosts whose car is gone,
 * measures and sorts the active ones, updates them from nearest to farthest and may then activate
 * one more. It waits a frame after each ghost that is transparent or fading, so a pass can span
 * several frames, during which distances aren't measured again. Inactive ghosts are neither
 * measured nor updated until they are moved to the active list.
 */
using System.Collections;
using static Zorvik.Racing.Rendering.GhostGraphics.GraphicsState;

namespace Zorvik.Racing.Rendering;

// Updates the ghosts. Only the nearest ones may be transparent. Each frame updates at most one transparent ghost.
public sealed partial class GhostRenderManager
{
    private const int _preloadFramesbyGhost = 3;

    private static readonly Comparison<GhostGraphics> _farthestFirst = static (one, other) => one.CompareTo(other);

    private IEnumerator UpdateOperation()
    {
        while (!_destroyed)
        {
            if (!IsActiveAndEnabled || _gamePaused)
            {
                yield return null;
                continue;
            }
            MeasureDistances();
            int allowance = _maxTransparentGhosts;
            int opaqueCount = 0;
            // The list is sorted farthest first, so walking it backwards gives the nearest ghosts
            // the first claim on the allowance.
            for (int i = _activeGhosts.Count - 1; i >= 0; i--)
            {
                // Cars may be removed between two frames.
                if (i >= _activeGhosts.Count || _activeGhosts[i].Ghost == null)
                    break;
                GhostGraphics.GraphicsState state = UpdateGhost(i, ref allowance);
                if (state == Opaque)
                    opaqueCount++;
                if (state is Transparent or OpaqueToTransparent or TransparentToOpaque)
                    yield return null;
            }
            UpdateInactiveGhosts(opaqueCount);
            yield return null;
        }
    }

    private void MeasureDistances()
    {
        // Must come first, because measuring a distance dereferences the car's transform.
        CleanOutDatedGhosts();
        Vector3 target = GetTargetPosition();
        foreach (GhostGraphics ghost in _activeGhosts)
            ghost.ComputeTargetDistance(target);
        _activeGhosts.Sort(_farthestFirst);
    }

    private Vector3 GetTargetPosition() => Target != null ? Target.Position : Vector3.Zero;

    /// <param name="allowance">How many of the nearest ghosts may be transparent. Raised by 1 if this ghost is opaque or invisible.</param>
    private GhostGraphics.GraphicsState UpdateGhost(int position, ref int allowance)
    {
        GhostGraphics.GraphicsState state = _activeGhosts[position]
            .Update(position, NearInvisibleDistance, FarOpaqueDistance, GhostFade, allowance);
        // Such a ghost takes up no transparent slot, so the limit reaches one ghost farther. With
        // a limit of 3 and the two nearest ghosts invisible, the allowance grows to 5 and the next
        // three may be transparent. If the limit is 0 it must stay 0, which Update takes as
        // transparency being disabled.
        if ((state is Opaque or Invisible) && _maxTransparentGhosts > 0)
            allowance++;
        return state;
    }

    /// <summary>Draws each ghost completely transparent for a few frames.</summary>
    private IEnumerator PreloadGhosts()
    {
        for (int i = 0; i < _ghosts.Count; i++)
        {
            GhostGraphics ghost = _ghosts[i];
            ghost.StartPreload();
            yield return _preloadFramesbyGhost;
            ghost.StopPreload();
        }
        _onPreloadComplete.Alive?.Invoke();
    }

    private void InitializeInactiveGhosts()
    {
        _activeGhosts.Clear();
        _inactiveGhosts.Clear();
        // Without transparency there is nothing to ration, so all ghosts are active. Otherwise, 10
        // ghosts and a limit of 3 give 3 active and 7 inactive ones.
        int active = _maxTransparentGhosts == 0 ? _ghosts.Count : Math.Min(_maxTransparentGhosts, _ghosts.Count);
        _activeGhosts.AddRange(_ghosts.Take(active));
        _inactiveGhosts.AddRange(_ghosts.Skip(active));
    }

    private void UpdateInactiveGhosts(int opaqueCount)
    {
        if (_maxTransparentGhosts < 1 || _inactiveGhosts.Count == 0)
            return;
        // Opaque ghosts don't count against the limit. With a limit of 3 and one opaque ghost, up
        // to 4 may be active, and each pass adds at most one.
        if (_activeGhosts.Count >= Math.Min(opaqueCount + _maxTransparentGhosts, _ghosts.Count))
            return;
        _activeGhosts.Add(_inactiveGhosts[^1]);
        _inactiveGhosts.RemoveAt(_inactiveGhosts.Count - 1);
    }

    private void CleanOutDatedGhosts()
    {
        RemoveDestroyed(_oneTimeGhosts);
        RemoveDestroyed(_activeGhosts);
        RemoveDestroyed(_inactiveGhosts);
        RemoveDestroyed(_ghosts);
        if (_ghosts.Count == 0)
            Target = null;
    }

    /// <summary>
    /// Generic because a list of a derived ghost class can't be passed as a list of GhostGraphics.
    /// </summary>
    private static void RemoveDestroyed<T>(List<T> ghosts)
        where T : GhostGraphics
    {
        // Runs backwards, so that a removal doesn't shift entries that are still to be checked.
        for (int i = ghosts.Count - 1; i >= 0; i--)
            if (ghosts[i].Ghost == null)
                ghosts.RemoveAt(i);
    }
}
