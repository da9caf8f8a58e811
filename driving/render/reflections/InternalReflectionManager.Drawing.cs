/*
 * Draws the surroundings of one probe into its textures with the manager's single reflection
 * camera. RenderDynamicReflection is the way in: it limits the level of detail, places the sun's
 * disc and then draws either cube faces or two paraboloid halves. Global shader keywords tell the
 * shaders which projection is in progress. The keywords, the level of detail and the disc also
 * affect the normal view, so finally blocks put them back after each probe.
 */
using Uniforms = Zorvik.Racing.Rendering.ReflectionManager.Uniforms;

namespace Zorvik.Racing.Rendering;

// Draws the surroundings of a reflection probe as the six faces of a cube or as two halves.
public abstract partial class InternalReflectionManager
{
    private const string ReflectionOn = "REFLECTION_ON";
    private const string ReflectionDPMOn = "REFLECTION_DPM_ON";
    /// <summary>
    /// The disc looks smaller if this grows while SpecularSunSize stays the same.
    /// </summary>
    private const float SunDistance = 10f;

    public void RenderDynamicReflection(Reflection reflection)
    {
        int finest = QualitySettings.MaximumLodLevel;
        // A higher level means coarser models, so a probe can lower the detail but not raise it.
        // With a global level of 1, a probe value of 2 gives 2, and a probe value of 0 leaves 1.
        QualitySettings.MaximumLodLevel = Math.Max(finest, reflection.MaximumLODLevel);
        try
        {
            ShowSun(reflection);
            reflection._OnPreRender();
            if (reflection.Mode == ReflectionShape.DualParaboloidMap)
                RenderDualParaboloid(reflection, reflection.ClearFlags);
            else
            {
                RenderCubeMap(
                    reflection.RenderTexture,
                    reflection.GetNextFacesToRender(),
                    reflection._GetSceneObjectPosition(),
                    reflection.NearClipPlane,
                    reflection.FarClipPlane,
                    reflection.ClearFlags,
                    reflection.ClearColor,
                    reflection._GetReflectionCullingDistances()
                );
            }
        }
        finally
        {
            // These steps also run when drawing throws, so that the coarser models and the sun's
            // disc don't stay in the normal view.
            reflection._OnPostRender();
            QualitySettings.MaximumLodLevel = finest;
            if (_specularSunQuad != null)
            {
                // ShowSun may have moved the disc to the layer that reflections ignore, so the
                // usual layer is set again.
                _specularSunQuad.SceneObject.Layer = Layers.Find(ReflectionManager.OnlyReflectionLayer);
                _specularSunQuad.SceneObject.SetActive(false);
            }
        }
    }

    /// <summary>Places the sun's disc for a probe. If the probe is null, hides the disc.</summary>
    public void SetSpecularSunPosition(Reflection? reflection)
    {
        if (_specularSunQuad == null)
            return;
        Transform sun = _specularSunQuad.Transform;
        if (reflection is null)
        {
            sun.SetPositionAndRotation(Vector3.Zero, Quaternion.Identity);
            sun.SceneObject.SetActive(false);
            return;
        }
        // Without a directional light the disc keeps its current state. After
        // RenderDynamicReflection that state is inactive, so the disc doesn't appear for this
        // probe.
        if (
            !reflection.UseSpecularSun
            || reflection.SceneLightTransform is not { } light
            || reflection.SceneLight is not { Type: LightType.Directional }
        )
            return;
        sun.SceneObject.SetActive(true);
        // Steps back from the probe against the direction of the light. If the light shines
        // straight down (0, -1, 0) and the probe is at (0, 2, 0), the disc goes to (0, 12, 0).
        sun.Position = reflection.Transform.Position - light.Forward.Normalized * SunDistance;
        _specularSunQuad.Target = reflection.Transform;
        // The quad doesn't turn by itself, because UpdateAtEachFrame is off. It has to be turned
        // here, after its position and target are set.
        _specularSunQuad.UpdateOrientation();
        _specularSunRenderer!.SharedMaterial = reflection.SpecularSunMaterial;
        sun.LocalScale = Vector3.One * reflection.SpecularSunSize;
    }

    /// <param name="faceMask">The faces to draw, as bits. The others stay unchanged.</param>
    public void RenderCubeMap(
        RenderTexture? texture,
        int faceMask,
        Vector3 position,
        float nearPlane,
        float farPlane,
        CameraClear clear,
        Color clearColor,
        float[] cullDistances
    )
    {
        if (_reflectionCamera == null || texture == null)
            return;
        Camera camera = _reflectionCamera!;
        // The keyword is global, so it is on only while the camera draws. If it stayed on, the
        // normal view would be drawn with the shader variant for cube faces.
        EnableReflection(true);
        try
        {
            SetCamera(camera, position, nearPlane, farPlane, clear, clearColor, cullDistances);
            camera.RenderToCube(texture!, faceMask);
        }
        finally
        {
            EnableReflection(false);
        }
    }

    /// <summary>Prepares the camera for drawing the surroundings in two halves.</summary>
    public (Matrix4x4 Projection, Matrix4x4 Culling) SetCameraParams(
        Vector3 position,
        int width,
        int height,
        float nearPlane,
        float farPlane,
        float fieldOfView,
        CameraClear clear,
        Color clearColor,
        float[] cullDistances
    )
    {
        // The caller has to make sure that the reflection camera exists, as RenderDualParaboloid
        // does.
        Camera camera = _reflectionCamera!;
        // A matrix set by hand takes precedence over the field of view and the planes, so matrices
        // left from an earlier drawing are dropped first.
        camera.ResetProjection();
        camera.ResetCullingMatrix();
        SetCamera(camera, position, nearPlane, farPlane, clear, clearColor, cullDistances);
        // The cast avoids an integer division: 512 by 1024 gives 0.5 instead of 0.
        float aspect = width / (float)height;
        camera.FieldOfView = fieldOfView;
        camera.Aspect = aspect;
        // This matrix isn't set on the camera. The caller passes it to the shaders, which do the
        // paraboloid projection themselves.
        Matrix4x4 projection = Zorvik.Graphics.GraphicsHelper.CreateGPUProjectionMatrix(fieldOfView, aspect, nearPlane, farPlane);
        // A paraboloid half covers a wider angle than the camera's own view, so objects are culled
        // with a separate field of view. The far plane is practically unlimited, so this matrix
        // removes nothing for being too far away.
        Matrix4x4 culling = Matrix4x4.Perspective(_reflectionManager!.CullingFieldOfView, 1f, nearPlane, float.MaxValue);
        return (projection, culling);
    }

    public void RenderDualParaboloid(Reflection reflection, CameraClear clear)
    {
        if (_reflectionCamera == null || reflection.RenderTexture is not { } front)
            return;
        Vector3 position = reflection._GetSceneObjectPosition();
        (Matrix4x4 projection, Matrix4x4 culling) = SetCameraParams(
            position,
            front.Width,
            front.Height,
            reflection.NearClipPlane,
            reflection.FarClipPlane,
            _reflectionManager!.FieldOfView,
            clear,
            reflection.ClearColor,
            reflection._GetReflectionCullingDistances()
        );
        // The shaders read this matrix while the halves are drawn, so it must be set before the
        // next call.
        Shader.Globals.SetMatrix(Uniforms.DualParaboloidProjectionMatrixProperty, projection);
        // The view matrix is kept on the probe because the rough reflection needs it later, and
        // shared managers pass it on to other probes.
        reflection.CameraViewMatrix = RenderDualParaboloid(
            front,
            reflection.BackRenderTexture,
            reflection.DualParaboloidSplitMode,
            position,
            culling
        );
        reflection._SetMatrixToChildren(Uniforms.DualParaboloidBasisMatrixProperty, reflection.CameraViewMatrix);
    }

    /// <summary>Draws the surroundings as two halves. Returns the view matrix of the last one.</summary>
    public Matrix4x4 RenderDualParaboloid(
        RenderTexture? front,
        RenderTexture? back,
        DualParaboloidMode split,
        Vector3 position,
        in Matrix4x4 culling
    )
    {
        Camera camera = _reflectionCamera!;
        EnableDPMProjection(true);
        try
        {
            bool isVertical = split == DualParaboloidMode.Vertical;
            // The viewing direction and the up vector must not be parallel, or LookRotation has no
            // clear result. That is why the two axes swap roles between the split modes.
            Vector3 ahead = isVertical ? Vector3.Forward : Vector3.Up;
            Vector3 up = isVertical ? Vector3.Up : Vector3.Forward;
            DrawHalf(front, ahead, up, culling);
            DrawHalf(back, -ahead, up, culling);
        }
        finally
        {
            EnableDPMProjection(false);
            // Releases the half as the camera's target and drops the culling matrix, which would
            // otherwise still apply when a cube map is drawn next.
            camera.TargetTexture = null;
            camera.ResetProjection();
            camera.ResetCullingMatrix();
        }
        // The rotation isn't reset above, so this is the view of the half drawn last: the back
        // one, or the front one if there is no back texture.
        return camera.WorldToCamera;

        void DrawHalf(RenderTexture? half, Vector3 ahead, Vector3 up, in Matrix4x4 culling)
        {
            if (half == null)
                return;
            Zorvik.Graphics.GraphicsHelper.ClearTexture(half!, Color.Black, depth: true);
            camera.Transform.Rotation = Quaternion.LookRotation(ahead, up);
            // WorldToCamera depends on the rotation, so this must follow the turn and be done
            // again for each half.
            camera.CullingMatrix = culling * camera.WorldToCamera;
            camera.TargetTexture = half;
            camera.Render();
        }
    }

    /// <summary>Sets whether shaders draw the faces of a cube map.</summary>
    public static void EnableReflection(bool enable) => SetKeywords(isCube: enable, isInHalves: false);

    /// <summary>Sets whether shaders project a hemisphere of the surroundings onto a disc.</summary>
    public static void EnableDPMProjection(bool enable) => SetKeywords(isCube: false, isInHalves: enable);

    /// <summary>
    /// Writes both keywords on each change, so they are never on together. Switching one on
    /// switches the other off, and switching either off clears both.
    /// </summary>
    private static void SetKeywords(bool isCube, bool isInHalves)
    {
        Shader.GlobalKeywords[ReflectionOn] = isCube;
        Shader.GlobalKeywords[ReflectionDPMOn] = isInHalves;
    }

    private static void SetCamera(
        Camera camera,
        Vector3 position,
        float nearPlane,
        float farPlane,
        CameraClear clear,
        Color clearColor,
        float[] cullDistances
    )
    {
        // The camera starts without rotation. DrawHalf turns it afterwards for each half.
        camera.Transform.SetPositionAndRotation(position, Quaternion.Identity);
        camera.NearPlane = nearPlane;
        camera.FarPlane = farPlane;
        camera.Clear = clear;
        camera.BackgroundColor = clearColor;
        camera.LayerDistances = cullDistances;
        // Measures the layer distances as a radius around the camera instead of along its view, so
        // an object isn't culled on one face and kept on the next.
        camera.HasSphericalLayerDistances = true;
    }

    private void ShowSun(Reflection reflection)
    {
        if (_specularSunQuad == null)
            return;
        // The type of the light isn't checked here. SetSpecularSunPosition does that and then
        // leaves the disc inactive.
        bool isShown = reflection is { UseSpecularSun: true, SpecularSunMaterial: not null, SceneLightTransform: not null };
        SetSpecularSunPosition(isShown ? reflection : null);
        _specularSunQuad!.SceneObject.Layer = Layers.Find(
            isShown ? ReflectionManager.OnlyReflectionLayer : ReflectionManager.IgnoreReflectionLayer
        );
    }
}
