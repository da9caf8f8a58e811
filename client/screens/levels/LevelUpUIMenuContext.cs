using System.Collections;
using Zorvik.Inputs;
using LevelUpUIState = Zorvik.UI.LevelUpMessage.LevelUpUIState;

namespace Zorvik.UI;

/// <summary>The context of the message about a new level. Cancelling skips the current step.</summary>
public sealed class LevelUpUIMenuContext : MenuContext
{
    /// <summary>Seconds to scroll through the whole list at a speed factor of 1.</summary>
    private const float ScrollSeconds = 4f;

    private RoutineEx? _newStuffRoutine;

    public LevelUpUIMenuContext(LevelUpMessage? message, MenuContext? ownerContext)
        : base(message, ownerContext, ContextFlags.Backable | ContextFlags.UseMenu)
    {
        _IsModal = true;
        IsBackable = false;
        LevelUpMessage.LevelUpUIButtonsShownEvent += OnLevelUpStateChanged;
    }

    public override void OnRemove()
    {
        LevelUpMessage.LevelUpUIButtonsShownEvent -= OnLevelUpStateChanged;
        StopShowStuffRoutine();
        base.OnRemove();
    }

    public override void OnCancel(EventData? data)
    {
        data?.Use();
        (Handler as LevelUpMessage)?.Skip();
    }

    public void OnLevelUpStateChanged(LevelUpUIState state)
    {
        if (state != LevelUpUIState.NewStuff)
            StopShowStuffRoutine();
        else
            _newStuffRoutine ??= RoutineManager.Start(ShowNewStuffRoutine());
    }

    public void StopShowStuffRoutine()
    {
        RoutineManager.Stop(_newStuffRoutine);
        _newStuffRoutine = null;
    }

    /// <summary>Scrolls the list automatically, because keys and gamepads can't drag it.</summary>
    private IEnumerator ShowNewStuffRoutine()
    {
        if (!InputManager.HasMainDevice() || Handler is not LevelUpMessage { NewStuffPanel: { NewStuffRect: { } list } panel })
            yield break;
        yield return panel.MFIDelayBeforeAutoScroll;
        for (float place = 1f; place > 0f && list != null; place -= Clock.FrameTime * panel.MFIScrollSpeedFactor / ScrollSeconds)
        {
            list.VerticalNormalizedPosition = place;
            yield return null;
        }
    }
}
