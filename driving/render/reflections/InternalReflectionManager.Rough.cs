/*
 * Turns the textures of a drawn probe into a blurred, flat panorama in a separate rough texture.
 * The overloads build on each other: the first hands the paraboloid maps to the material, the
 * second picks the material by the kind of texture, and the static one clears, converts and blurs.
 * The probe must be drawn before, because its textures and view matrix are the input. The two
 * materials are created on first use and then kept.
 */
using Zorvik.Graphics;
using Zorvik.Rendering;
using Uniforms = Zorvik.Racing.Rendering.ReflectionManager.Uniforms;

namespace Zorvik.Racing.Rendering;

// The blurred copy of the surroundings, for matte paints.
public abstract partial class InternalReflectionManager
{
    private const string NullSourceMessage = "Cannot create a rough reflection from a null source!";
    private const int TransformPass = 0;
    private const int BlurPass = 1;

    /// <summary>
    /// Converts paraboloid maps and also blurs the panoramas of both shapes, so cube maps need it
    /// as well as their own material.
    /// </summary>
    private Material? _reflectionMaterial;
    private Material? _reflectionCubeMaterial;

    public void RenderRoughReflection(Reflection? reflection)
    {
        if (reflection?.RenderTexture is not { } source || _reflectionManager == null)
        {
            if (Logger.EnableFileLog)
            {
                Logger.LogError(
                    GetType().Name,
                    $"Cannot create a rough reflection from a null source pr reflection manager!{reflection != null} - {_reflectionManager != null}"
                );
            }
            return;
        }
        // If a shader is missing, the rough texture keeps its contents.
        if (!HasRoughMaterials())
            return;
        if (reflection.Mode == ReflectionShape.DualParaboloidMap)
        {
            // Blit passes on a single source texture, so both halves and their orientation are set
            // on the material beforehand.
            _reflectionMaterial!.SetTexture(Uniforms.DualParaboloidFrontMapProperty, source);
            _reflectionMaterial!.SetTexture(Uniforms.DualParaboloidBackMapProperty, reflection.BackRenderTexture);
            _reflectionMaterial!.SetMatrix(Uniforms.DualParaboloidBasisMatrixProperty, reflection.CameraViewMatrix);
        }
        RenderRoughReflection(source, reflection.RoughRenderTexture);
    }

    public void RenderRoughReflection(RenderTexture? source, RenderTexture? rough)
    {
        if (source == null || rough == null)
        {
            Logger.LogError(GetType().Name, NullSourceMessage);
            return;
        }
        // Only the conversion depends on the shape. After it the image is flat, so the same blur
        // pass serves both.
        Material? transform = source.Dimension == TextureDimension.Cube ? _reflectionCubeMaterial : _reflectionMaterial;
        RenderRoughReflection(source, rough, transform, TransformPass, _reflectionMaterial, Uniforms.BlurDirectionProperty, BlurPass);
    }

    /// <param name="transformMaterial">Converts the source to a flat panorama of the surroundings.</param>
    public static void RenderRoughReflection(
        Texture? source,
        RenderTexture rough,
        Material? transformMaterial,
        int transformPass,
        Material? blurMaterial,
        PropertyId blurDirectionProperty,
        int blurPass
    )
    {
        if (source == null || transformMaterial == null || blurMaterial == null)
        {
            Logger.LogError(nameof(InternalReflectionManager), NullSourceMessage);
            return;
        }
        Zorvik.Graphics.GraphicsHelper.ClearTexture(rough, Color.Black, depth: true);
        Zorvik.Graphics.GraphicsHelper.Blit(source, rough, transformMaterial, transformPass);
        // Each round blurs the result of the one before in the same texture, so more rounds give a
        // wider blur with the same kernel.
        for (int i = 0; i < ReflectionManager.RoughReflectionBlurPass; i++)
            PostProcessEffect.BlurTexture(rough, blurMaterial, blurDirectionProperty, blurPass);
    }

    /// <summary>Creates the materials for rough reflections. Returns null if a shader is missing.</summary>
    internal static (Material Blur, Material FromCube)? CreateRoughMaterials()
    {
        // Both shaders are looked up before a material is created, so a missing one doesn't leave
        // a single material behind.
        if (
            GraphicsManager.FindShader(ReflectionManager.ReflectionShader) is not { } blurred
            || GraphicsManager.FindShader(ReflectionManager.ReflectionCubeShader) is not { } cube
        )
            return null;
        var blur = new Material(blurred);
        blur.SetVector(Uniforms.BloomParametersProperty, new Vector4(ReflectionManager.RoughReflectionBlurKernel, 0f, 0f, 0f));
        return (blur, new Material(cube));
    }

    /// <summary>
    /// The caller owns the texture and has to give it back to RenderTextureAllocator.
    /// </summary>
    internal static RenderTexture AllocateRoughTexture()
    {
        const int size = ReflectionManager.RoughReflectionSize;
        RenderTexture rough = RenderTextureAllocator.GetTemporary(size, size);
        rough.Filter = FilterMode.Linear;
        rough.Wrap = WrapMode2D.Repeat;
        return rough;
    }

    private bool HasRoughMaterials()
    {
        if (_reflectionMaterial != null && _reflectionCubeMaterial != null)
            return true;
        // If one material is missing, both are replaced as a pair. While a shader can't be found,
        // each call searches again.
        _reflectionMaterial = null;
        _reflectionCubeMaterial = null;
        if (CreateRoughMaterials() is not var (blur, cube))
            return false;
        _reflectionMaterial = blur;
        _reflectionCubeMaterial = cube;
        return true;
    }
}
