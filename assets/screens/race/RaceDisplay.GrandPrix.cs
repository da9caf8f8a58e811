using Zorvik.Assets.Ui;
using Zorvik.Kivo.Race.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

// Sessions of a grand prix have something to reach, which stands behind the clock.
internal sealed partial class RaceDisplay
{
    /// <summary>Clock and pause button come before it.</summary>
    private const float GoalLeft = 464f;

    private static UIGPEventGrandPrixPositionPanel SessionField(UiRect root)
    {
        var field = root.SceneObject.AddComponent<UIGPEventGrandPrixPositionPanel>();
        field._currentObjectiveValueText = Goal(root, 214f);
        return field;
    }

    private static UIGPEventDuelPositionPanel QualifyingField(UiRect root)
    {
        var two = root.SceneObject.AddComponent<UIGPEventDuelPositionPanel>();
        two._currentObjectiveValueText = Goal(root, 290f);
        // No laps are counted here.
        Image kind = UiKit.Panel(root, UiStyle.Panel, UiStyle.Slant, name: "Kind").At(UiAnchor.TopLeft, -8f, 0f, 184f, 54f);
        two._currentGameModeText = UiKit.Fit(UiKit.Text(kind, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter)).Fill(14f, right: 14f);
        return two;
    }

    private static Label Goal(Component parent, float width)
    {
        Image panel = UiKit.Panel(parent, UiStyle.Panel, UiStyle.Slant, name: "Goal").At(UiAnchor.TopLeft, GoalLeft, 0f, width, 54f);
        UiKit.Fit(UiKit.Text(panel, UiStyle.Small, "", UiStyle.Gold)).At(UiAnchor.MiddleLeft, 20f, 0f, 96f, 54f).WithText("GP_GOAL");
        return Digits(panel, 30f, UiAnchor.MiddleRight).Fill(124f, right: 20f);
    }
}
