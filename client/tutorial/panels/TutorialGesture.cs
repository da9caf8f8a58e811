namespace Zorvik.Kivo.Tutorial;

/// <summary>Marks an animated hand that shows what to do.</summary>
public sealed class TutorialGesture : Component;
