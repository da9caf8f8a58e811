using Zorvik.Kivo.Race;
using static Sequencer;

namespace Zorvik.Kivo.Tutorial;

public sealed class ChangeCameraCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.ChangeCamera;

    public override TutorialCondition CreateTutorialCondition() => new ChangeCameraCheck();
}

/// <summary>Met when the player changes the camera.</summary>
public sealed class ChangeCameraCheck() : TutorialCondition(TutorialConditionType.ChangeCamera)
{
    public override void RegisterCondition()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is IKivoRaceMode)
            Subscribe();
        else if (TutorialManager.TryGetInstance is { } manager)
            manager.SequenceChanged += OnSequenceChanged;
        base.RegisterCondition();
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.SequenceChanged -= OnSequenceChanged;
        if (CameraManager.TryGetInstance is { } cameras)
            cameras.MainCameraChanged -= OnMainCameraChanged;
    }

    private void OnSequenceChanged(ISequence sequence, SequenceEventType eventType)
    {
        if (eventType == SequenceEventType.Started && sequence is IIntroSequence)
            Subscribe();
    }

    private void Subscribe()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is not IKivoRaceMode)
            LogError("Not in race");
        else if (CameraManager.TryGetInstance is { } cameras)
            cameras.MainCameraChanged += OnMainCameraChanged;
    }

    private void OnMainCameraChanged(Camera camera) => Latch();
}
