using Silk.NET.OpenGL;

namespace Engine;

internal sealed partial class GlDevice
{
    private static readonly BlendingFactor[] _factors =
    [
        BlendingFactor.Zero, BlendingFactor.One, BlendingFactor.DstColor, BlendingFactor.SrcColor, BlendingFactor.OneMinusDstColor,
        BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcColor, BlendingFactor.DstAlpha, BlendingFactor.OneMinusDstAlpha,
        BlendingFactor.SrcAlphaSaturate, BlendingFactor.OneMinusSrcAlpha,
    ];

    private static readonly DepthFunction[] _tests =
    [
        DepthFunction.Always, DepthFunction.Never, DepthFunction.Less, DepthFunction.Equal, DepthFunction.Lequal, DepthFunction.Greater,
        DepthFunction.Notequal, DepthFunction.Gequal, DepthFunction.Always,
    ];

    private ResolvedState _state = new(1, 0, 1, 0, true, DepthTest.Less, CullMode.Off, ColorMask.All, 0f, 0f);
    private bool _blends, _testsDepth, _hasOffset, _writesDepth = true, _isInverted;
    private ColorMask _colorMask = ColorMask.All;

    private void SetState(in ResolvedState wanted)
    {
        if (_isInverted != Drawing.InvertCulling)
        {
            _isInverted = Drawing.InvertCulling;
            _gl.FrontFace(_isInverted ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        }
        // Clearing changes these two without updating the cached state.
        SetDepthWrite(wanted.DepthWrite);
        SetColorMask(wanted.ColorMask);
        if (wanted == _state) return;

        bool blends = wanted.SourceBlend != 1 || wanted.DestinationBlend != 0 || wanted.SourceAlphaBlend != 1 || wanted.DestinationAlphaBlend != 0;
        Switch(EnableCap.Blend, ref _blends, blends);
        if (blends)
            _gl.BlendFuncSeparate(_factors[wanted.SourceBlend], _factors[wanted.DestinationBlend], _factors[wanted.SourceAlphaBlend], _factors[wanted.DestinationAlphaBlend]);

        Switch(EnableCap.DepthTest, ref _testsDepth, wanted.DepthTest is not DepthTest.Off && (wanted.DepthWrite || wanted.DepthTest is not DepthTest.Always));
        if (_testsDepth) _gl.DepthFunc(_tests[(int)wanted.DepthTest]);

        if (wanted.Cull != _state.Cull)
        {
            if (wanted.Cull is CullMode.Off) _gl.Disable(EnableCap.CullFace);
            else
            {
                _gl.Enable(EnableCap.CullFace);
                _gl.CullFace(wanted.Cull is CullMode.Front ? TriangleFace.Front : TriangleFace.Back);
            }
        }

        Switch(EnableCap.PolygonOffsetFill, ref _hasOffset, wanted.DepthSlopeOffset != 0f || wanted.DepthOffset != 0f);
        if (_hasOffset) _gl.PolygonOffset(wanted.DepthSlopeOffset, wanted.DepthOffset);
        _state = wanted;
    }

    private void Switch(EnableCap what, ref bool isOn, bool wanted)
    {
        if (isOn == wanted) return;
        isOn = wanted;
        if (wanted) _gl.Enable(what);
        else _gl.Disable(what);
    }

    private void SetDepthWrite(bool writes)
    {
        if (_writesDepth != writes) _gl.DepthMask(_writesDepth = writes);
    }

    private void SetColorMask(ColorMask mask)
    {
        if (_colorMask == mask) return;
        _colorMask = mask;
        _gl.ColorMask((mask & ColorMask.Red) != 0, (mask & ColorMask.Green) != 0, (mask & ColorMask.Blue) != 0, (mask & ColorMask.Alpha) != 0);
    }
}
