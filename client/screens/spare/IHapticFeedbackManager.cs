using Zorvik.Kivo.Catalogs.HapticFeedback;

namespace Zorvik.Common.Haptics.Internal;

/// <summary>Plays short haptic cues on a device's own motor, as in phones.</summary>
public interface IHapticFeedbackManager
{
    bool IsHapticFeedbackSupported(KivoHapticFeedbackDescription hapticFeedbacks);
    bool Initialize();
    void Delete();
    void Haptic(HapticFeedback? hapticFeedback);
}

/// <summary>Does nothing, for devices without a motor.</summary>
public sealed class HapticFeedbackManager_default : IHapticFeedbackManager
{
    public bool IsHapticFeedbackSupported(KivoHapticFeedbackDescription hapticFeedbacks) => false;

    public bool Initialize() => true;

    public void Delete() { }

    public void Haptic(HapticFeedback? hapticFeedback) { }
}
