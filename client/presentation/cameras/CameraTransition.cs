/// <summary>How one camera replaces another. The names say which cameras keep moving during the transition.</summary>
public enum CameraTransition
{
    Cut = 0,
    Interpolation_UpdateNone = 1,
    Interpolation_UpdateLeaving = 2,
    Interpolation_UpdateTarget = 3,
    Interpolation_UpdateBoth = 4,
}

public enum FrameAction
{
    Push = 0,
    Pop = 1,
    Replace = 2,
}

public enum CameraInterpolationEventType
{
    Interpolate_PreUpdate = 0,
    Interpolate_PostUpdate = 1,
    Interpolate_Started = 2,
    Interpolate_Ended = 3,

    /// <summary>The target was replaced during a blend.</summary>
    Interpolate_TopCameraChanged = 4,
}

public enum CameraInterpolationAlgorithm
{
    Linear = 0,

    /// <summary>Orbits the point at which both cameras look.</summary>
    Orbital_POI = 1,
}
