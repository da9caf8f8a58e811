namespace Zorvik.Kivo.Tutorial;

/// <summary>Marks an animated hand that shows a gesture.</summary>
public sealed class TutorialGesture : Component;
