/*
 * Moves the OpenGL context from one resolved drawing state to the next with few driver calls.
 * SetState compares the wanted state with the remembered one, then uses Switch, SetDepthWrite and
 * SetColorMask, which keep a field in step with each setting they change. Those fields are relied
 * on in place of asking OpenGL, so code that changes such a setting directly must update its field
 * as well, or a later call is wrongly skipped.
 */
using Silk.NET.OpenGL;

namespace Engine;

internal sealed partial class GlDevice
{
    /// <summary>
    /// Indexed by the blend numbers in ResolvedState, so the order must stay: 1 and 0 give One and
    /// Zero, the pair that SetState treats as no blending.
    /// </summary>
    private static readonly BlendingFactor[] _factors =
    [
        BlendingFactor.Zero,
        BlendingFactor.One,
        BlendingFactor.DstColor,
        BlendingFactor.SrcColor,
        BlendingFactor.OneMinusDstColor,
        BlendingFactor.SrcAlpha,
        BlendingFactor.OneMinusSrcColor,
        BlendingFactor.DstAlpha,
        BlendingFactor.OneMinusDstAlpha,
        BlendingFactor.SrcAlphaSaturate,
        BlendingFactor.OneMinusSrcAlpha,
    ];

    /// <summary>
    /// Indexed by the numeric value of DepthTest, so the order has to match that enum.
    /// </summary>
    private static readonly DepthFunction[] _tests =
    [
        DepthFunction.Always,
        DepthFunction.Never,
        DepthFunction.Less,
        DepthFunction.Equal,
        DepthFunction.Lequal,
        DepthFunction.Greater,
        DepthFunction.Notequal,
        DepthFunction.Gequal,
        DepthFunction.Always,
    ];

    private ResolvedState _state = new(1, 0, 1, 0, true, DepthTest.Less, CullMode.Off, ColorMask.All, 0f, 0f);
    private bool _blends;
    private bool _testsDepth;
    private bool _hasOffset;
    private bool _writesDepth = true;
    private bool _isInverted;
    private ColorMask _colorMask = ColorMask.All;

    private void SetState(in ResolvedState state)
    {
        if (_isInverted != Drawing.InvertCulling)
        {
            _isInverted = Drawing.InvertCulling;
            _gl.FrontFace(_isInverted ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        }
        // Clearing changes these two without updating the cached state.
        SetDepthWrite(state.DepthWrite);
        SetColorMask(state.ColorMask);
        if (state == _state)
            return;

        // One times the source plus zero times the destination is the source itself, so for 1, 0,
        // 1, 0 blending can stay off.
        bool blends =
            state.SourceBlend != 1 || state.DestinationBlend != 0 || state.SourceAlphaBlend != 1 || state.DestinationAlphaBlend != 0;
        Switch(EnableCap.Blend, ref _blends, blends);
        if (blends)
        {
            _gl.BlendFuncSeparate(
                _factors[state.SourceBlend],
                _factors[state.DestinationBlend],
                _factors[state.SourceAlphaBlend],
                _factors[state.DestinationAlphaBlend]
            );
        }

        // OpenGL writes no depth while the depth test is disabled, so a state that writes depth
        // with Always still needs it enabled. Always without writes has no effect, and the test
        // stays off.
        Switch(
            EnableCap.DepthTest,
            ref _testsDepth,
            state.DepthTest is not DepthTest.Off && (state.DepthWrite || state.DepthTest is not DepthTest.Always)
        );
        if (_testsDepth)
            _gl.DepthFunc(_tests[(int)state.DepthTest]);

        // _state still holds the previous state here, which is why it is replaced at the very end.
        if (state.Cull != _state.Cull)
        {
            if (state.Cull is CullMode.Off)
                _gl.Disable(EnableCap.CullFace);
            else
            {
                _gl.Enable(EnableCap.CullFace);
                _gl.CullFace(state.Cull is CullMode.Front ? TriangleFace.Front : TriangleFace.Back);
            }
        }

        Switch(EnableCap.PolygonOffsetFill, ref _hasOffset, state.DepthSlopeOffset != 0f || state.DepthOffset != 0f);
        if (_hasOffset)
            _gl.PolygonOffset(state.DepthSlopeOffset, state.DepthOffset);
        _state = state;
    }

    private void Switch(EnableCap what, ref bool isOn, bool isNeeded)
    {
        if (isOn == isNeeded)
            return;
        isOn = isNeeded;
        if (isNeeded)
            _gl.Enable(what);
        else
            _gl.Disable(what);
    }

    private void SetDepthWrite(bool writes)
    {
        if (_writesDepth != writes)
            _gl.DepthMask(_writesDepth = writes);
    }

    private void SetColorMask(ColorMask mask)
    {
        if (_colorMask == mask)
            return;
        _colorMask = mask;
        _gl.ColorMask(
            (mask & ColorMask.Red) != 0,
            (mask & ColorMask.Green) != 0,
            (mask & ColorMask.Blue) != 0,
            (mask & ColorMask.Alpha) != 0
        );
    }
}
