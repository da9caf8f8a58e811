using Zorvik.Assets.Ui;
using Zorvik.Kivo.Race.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

// Grand prix sessions have an objective, which is shown beside the clock.
internal sealed partial class RaceDisplay
{
    /// <summary>Leaves room for the clock and the pause button.</summary>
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
        // Takes the place of the lap counter, which is hidden in qualifying.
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
