/*
 * Holds the intro cameras that a race can choose from: a default, a list used by index, and one
 * chasing camera for each authored graphics quality. GetAdequateChasingCamera matches the current
 * quality and falls back to the default camera.
 */
using Zorvik.Graphics;

/// <summary>The cameras that show the grid before a race.</summary>
public sealed class IntroCameraLibrary : DataAsset
{
    [Authored(isOptional: false)]
    internal IntroCamera? _defaultIntroCamera;

    [Authored]
    internal IntroCamera[] _customIntroCameras = [];

    [Authored]
    internal List<ChasingIntroCamera> _chasingIntroCameraByQuality = [];

    public IntroCamera? DefaultIntroCamera => _defaultIntroCamera;

    /// <summary>The cameras to which races refer by index.</summary>
    public IntroCamera[] CustomIntroCameras => _customIntroCameras;

    /// <summary>Returns the camera for races that start with moving cars.</summary>
    public IntroCamera? GetAdequateChasingCamera()
    {
        // Without a quality manager, the default quality mode is looked up instead.
        GraphicsQualityMode quality = GraphicsQualityManager.TryGetInstance?.CurrentGraphicsQualityMode
            ?? GraphicsQualityManager.DEFAULT_QUALITY_MODE;
        // The first entry wins if a quality is listed twice. An entry without a camera is treated
        // like a missing entry.
        IntroCamera? camera = _chasingIntroCameraByQuality.Find(entry => entry.QualityMode == quality)?.ChasingCamera;
        if (camera != null)
            return camera;
        Logger.LogWarning(
            nameof(IntroCameraLibrary),
            $"Could not find an intro camera for the current quality type ({quality}_, falling back to default camera."
        );
        // Can be null if no default camera is assigned, so callers must check.
        return _defaultIntroCamera;
    }

    [Storable]
    public sealed class ChasingIntroCamera
    {
        [Authored]
        internal GraphicsQualityMode _qualityMode;

        [Authored(isOptional: false)]
        internal IntroCamera? _chasingCamera;

        public GraphicsQualityMode QualityMode => _qualityMode;
        public IntroCamera? ChasingCamera => _chasingCamera;
    }
}
