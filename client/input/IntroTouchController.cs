namespace Zorvik.Kivo.Inputs;

/// <summary>The player's clutch and throttle before the start.</summary>
public sealed class IntroTouchController : ITouchController;
