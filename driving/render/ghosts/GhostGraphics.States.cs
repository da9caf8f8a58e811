/*
 * Decides in each frame how a ghost is drawn, based on a forced opacity, its distance and the
 * limit on transparent ghosts. Update picks a target state, which ApplyGhostState applies at once,
 * while the two annihilation methods fade over Manager.TransitionTime when the limit turns a ghost
 * opaque or releases it. The _annihilated flag marks ghosts that the limit keeps opaque. The
 * helpers compare their target with State, which holds the previous result until Update assigns
 * their return value, so they must run before that assignment.
 */
using Zorvik.Common;
using static Zorvik.Racing.Rendering.GhostGraphics.GraphicsState;

namespace Zorvik.Racing.Rendering;

// Transitions between the states of a ghost.
public partial class GhostGraphics
{
    /// <param name="ghostPosition">Index in the order of distance. The farthest ghost is 0.</param>
    /// <param name="maxTransparentGhostCount">Maximum number of transparent ghosts. The nearest ones are preferred. 0 disables transparency.</param>
    public virtual GraphicsState Update(
        int ghostPosition,
        float nearInvisibleDistance,
        float farOpaqueDistance,
        GhostFadeMode ghostFade,
        int maxTransparentGhostCount
    )
    {
        if (_materials.Count == 0)
        {
            State = Invisible;
            return State;
        }
        if (State == Hidden)
            return State;
        // A forced opacity bypasses both the distance and the limit on transparent ghosts.
        if (_forceGhostitude)
        {
            GraphicsState forced =
                _wantedGhostitude <= 0f ? Invisible
                : _wantedGhostitude < 1f ? Transparent
                : Opaque;
            State = ApplyGhostState(forced, ghostPosition, _wantedGhostitude);
            return State;
        }
        GraphicsState targetState = GetGraphicsState(
            _targetDistance,
            nearInvisibleDistance,
            farOpaqueDistance,
            ghostFade,
            out float ghostitude
        );
        if (maxTransparentGhostCount == 0)
        {
            State = ApplyGhostState(targetState == Transparent ? Opaque : targetState, ghostPosition, ghostitude);
            return State;
        }
        // With 10 ghosts and a limit of 3, positions 0 to 6 become opaque, and only 7 to 9, the
        // nearest, may stay transparent.
        if (targetState == Transparent && ghostPosition <= Manager.Ghosts.Count - maxTransparentGhostCount - 1)
        {
            State = EnterOpaqueAnnihilation(ghostPosition, ghostitude);
            return State;
        }
        // The flag survives only while the ghost is opaque or fading and its distance doesn't call
        // for opaque anyway. Once it is dropped, the target state applies without a fade.
        _annihilated &= targetState != Opaque && State is Opaque or TransparentToOpaque or OpaqueToTransparent;
        State = _annihilated ? ExitOpaqueAnnihilation(ghostPosition, ghostitude) : ApplyGhostState(targetState, ghostPosition, ghostitude);
        return State;
    }

    internal static GraphicsState GetGraphicsState(float distance, float near, float far, GhostFadeMode fade, out float ghostitude)
    {
        // With near 10, far 50 and a distance of 30, the interpolation gives 0.5, which is then
        // eased. Modes without a case use the exponent 1.
        ghostitude = Easing.Power.EaseOut(
            Maths.InverseLerp(near, far, distance),
            fade switch
            {
                GhostFadeMode.Cubic => 3,
                GhostFadeMode.Quartic => 4,
                GhostFadeMode.Quintic => 5,
                _ => 1,
            }
        );
        return ghostitude >= 1f ? Opaque
            : ghostitude > 0f ? Transparent
            : Invisible;
    }

    protected GraphicsState ApplyGhostState(GraphicsState targetState, int ghostPosition, float ghostitude)
    {
        _ghostitude = ghostitude;
        if (targetState is Hidden or Invisible)
        {
            if (_rendererEnables)
                EnableRenderers(false);
            return targetState;
        }
        if (!_rendererEnables)
            EnableRenderers(true);
        // Shaders are swapped only on entry into a state. While the ghost stays transparent, just
        // its queue and opacity are updated.
        if (targetState == Transparent)
            UpdateTransparentRender(ghostPosition, ghostitude, becomeGhost: State != Transparent);
        else if (State != Opaque)
            BecomeOpaque();
        return targetState;
    }

    /// <summary>Fades the ghost to opaque, because too many are transparent.</summary>
    private GraphicsState EnterOpaqueAnnihilation(int ghostPosition, float ghostitude)
    {
        _annihilated = true;
        // There is nothing to fade, but the flag set above makes the ghost fade back later instead
        // of switching abruptly.
        if (State == Opaque)
            return State;
        // An invisible ghost has its renderers turned on and its transparent shaders set before
        // the fade starts.
        if (State == Invisible)
        {
            EnableRenderers(true);
            UpdateTransparentRender(ghostPosition, ghostitude, becomeGhost: true);
        }
        // The start time is set only in the first frame of a fade; later frames let it run on. If
        // the opposite fade had reached 30%, this one starts at 70%, so the opacity doesn't jump.
        if (State != TransparentToOpaque)
            BeginTransition(isTurningBack: State == OpaqueToTransparent);
        float share = TransitionProgress;
        // Halfway through, a ghost whose distance asks for 0.4 is drawn at 0.7.
        _ghostitude = Maths.Lerp(ghostitude, 1f, share);
        if (share < 1f)
        {
            UpdateTransparentRender(ghostPosition, _ghostitude, becomeGhost: false);
            return TransparentToOpaque;
        }
        BecomeOpaque();
        return Opaque;
    }

    /// <summary>Fades the ghost back to transparent.</summary>
    private GraphicsState ExitOpaqueAnnihilation(int ghostPosition, float ghostitude)
    {
        if (State != OpaqueToTransparent)
            BeginTransition(isTurningBack: State == TransparentToOpaque);
        float share = TransitionProgress;
        _ghostitude = Maths.Lerp(1f, ghostitude, share);
        // Coming from Opaque, the shaders must be swapped first. After a reversed fade they are
        // already the transparent ones.
        UpdateTransparentRender(ghostPosition, _ghostitude, becomeGhost: State == Opaque);
        if (share < 1f)
            return OpaqueToTransparent;
        _annihilated = false;
        return Transparent;
    }

    /// <param name="isTurningBack">Whether the opposite transition was in progress. Then only its elapsed part is reversed.</param>
    private void BeginTransition(bool isTurningBack) =>
        _transitionStartTime = Clock.GameTime - (isTurningBack ? (1f - TransitionProgress) * Manager.TransitionTime : 0f);

    /// <summary>
    /// A transition time of zero counts as finished, which avoids the division and completes a fade
    /// in one call.
    /// </summary>
    private float TransitionProgress =>
        Manager.TransitionTime > 0f ? Maths.Clamp01((Clock.GameTime - _transitionStartTime) / Manager.TransitionTime) : 1f;
}
