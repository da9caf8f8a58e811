using System.Collections;

namespace Zorvik.Graphics;

// Limits the resolution on phones. Their screens have more pixels than players can distinguish.
public sealed partial class GraphicsQualityManager
{
    private const int NotificationDelayFrames = 2;

    private static Resolution _nativeResolution;
    private static Listeners<Action<Resolution>> _resolutionChangeEvent;

    /// <summary>
    /// Raised two frames after the size of the screen has changed. A new listener is called immediately if the width differs from the last known
    /// native width.
    /// </summary>
    public static event Action<Resolution>? ResolutionChangeHandle
    {
        add
        {
            _resolutionChangeEvent.Add(value);
            if (Screen.Width != _nativeResolution.Width)
                value?.Invoke(CurrentResolution);
        }
        remove => _resolutionChangeEvent.Remove(value);
    }

    public Vector2 MaxPlatformResolution =>
        Device.Platform switch
        {
            Engine.Platform.IPhonePlayer => _maxiOSResolution,
            Engine.Platform.Android => _maxAndroidResolution,
            _ => new Vector2(10000f, 10000f),
        };

    internal static bool IsMobile => Device.Platform is Engine.Platform.Android or Engine.Platform.IPhonePlayer;

    private static Resolution CurrentResolution => new(Screen.Width, Screen.Height, (int)MathF.Round(Screen.RefreshRate));

    /// <summary>Returns the screen's own size. On a desktop this is the current size of the window.</summary>
    public static Resolution GetNativeResolution()
    {
        if (!IsMobile || _nativeResolution.Width == 0 || _nativeResolution.Height == 0)
            _nativeResolution = CurrentResolution;
        return _nativeResolution;
    }

    public static Resolution GetCurrentResolution() => CurrentResolution;

    public static float GetNativeDpi() => Screen.Dpi;

    /// <summary>Returns the screen's diagonal in inches, or -1 if it is unknown.</summary>
    public static float ComputeScreenPhysicalSize()
    {
        if (Screen.Dpi == 0f)
            return -1f;
        Resolution native = GetNativeResolution();
        return new Vector2(native.Width / Screen.Dpi, native.Height / Screen.Dpi).Length;
    }

    /// <summary>Returns the pixels per inch at the current resolution. Negative if they are unknown.</summary>
    public static float GetCurrentDpi() => new Vector2(Screen.Width, Screen.Height).Length / ComputeScreenPhysicalSize();

    public static void ApplyDpi(int dpi)
    {
        int current = (int)GetCurrentDpi();
        int target = Math.Min(dpi, current);
        if (target == current)
            return;
        float scale = target / Screen.Dpi;
        Resolution native = GetNativeResolution();
        ApplyResolution((int)(scale * native.Width), (int)(scale * native.Height));
    }

    /// <summary>Sets the size of the screen. This also raises <see cref="ResolutionChangeHandle"/>.</summary>
    public static void ApplyResolution(int width, int height)
    {
        if (width < 1 || height < 1 || (width == Screen.Width && height == Screen.Height))
            return;
        Screen.SetSize(width, height);
    }

    public static Resolution ClampResolution(Resolution originalResolution, int width, int height)
    {
        if (width >= originalResolution.Width && height >= originalResolution.Height)
            return originalResolution;
        Resolution clamped = originalResolution.Scale(
            MathF.Min((float)width / originalResolution.Width, (float)height / originalResolution.Height)
        ) with
        {
            RefreshRate = 0,
        };
        Log($"Clamp resolution {originalResolution.Width}x{originalResolution.Height} to {clamped.Width}x{clamped.Height}");
        return clamped;
    }

    public Resolution GetTargetResolution(GraphicsLevelType levelType) =>
        _qualityMapping != null && _currentLevelGraphicsQualityMode != GraphicsQualityMode.AutomaticOrDefault
            ? _qualityMapping.GetResolutionFromMode(_currentLevelGraphicsQualityMode, GetNativeResolution(), levelType)
            : GetNativeResolution();

    public void ApplyLevelResolution(GraphicsLevelType levelType)
    {
        Vector2 most = MaxPlatformResolution;
        Resolution clamped = ClampResolution(GetTargetResolution(levelType), (int)most.X, (int)most.Y);
        ApplyResolution(clamped.Width, clamped.Height);
    }

    private static void NotifyResolutionChanged() =>
        RoutineManager.Start(NotifyResolutionChanged(NotificationDelayFrames, CurrentResolution));

    private static IEnumerator NotifyResolutionChanged(int frames, Resolution resolution)
    {
        if (_resolutionChangeEvent.Alive is null)
            yield break;
        for (; frames >= 1; frames--)
            yield return null;
        _resolutionChangeEvent.Alive?.Invoke(resolution);
    }
}

/// <summary>A screen size in pixels, and the refresh rate per second.</summary>
public readonly record struct Resolution(int Width, int Height, int RefreshRate)
{
    internal Resolution Scale(float scale) => new((int)(scale * Width), (int)(scale * Height), RefreshRate);
}
