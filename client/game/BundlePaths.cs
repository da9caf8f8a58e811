/// <summary>The paths of content that is only loaded while it is needed.</summary>
public static class BundlePaths
{
    /// <summary>Followed by the family of gamepads.</summary>
    public const string ButtonPictures = "GUI/Buttons/";
    public const string MessageBoard = "GUI/Prefabs/Common/MessageBoard/MessageBoardMenuBundle";
    public const string FullscreenMessages = "GUI/Prefabs/FullscreenMessages/FullscreenMessagesMenuBundle";
    public const string Transitions = "GUI/Prefabs/Common/Transitions/TransitionMenuBundle";
    public const string HelpBar = "GUI/Templates/Common/HelpBarMenu";
    public const string PauseMenu = "GUI/Templates/Common/Pause/PauseMenuBundle";

    public const string RewindMenu = "GUI/Templates/Common/Rewind/RewindMenuBundle";

    // Followed by the car's name.
    public const string CarHierarchies = "vehicles/hierarchies/";
    public const string CarParts = "vehicles/parts/";

    public const string CarSounds = "vehicles/sounds";

    /// <summary>The shadow that darkens the road under a car.</summary>
    public const string CarShade = "vehicles/shade";

    /// <summary>Followed by the name of the car or the team's short name.</summary>
    public const string CarLiveries = "vehicles/liveries/";

    /// <summary>Images of cars from the front, followed by the name of the car or the team's short name.</summary>
    public const string CarFrontViews = "vehicles/frontviews/";

    /// <summary>Images of the cars for sale, followed by the team's short name.</summary>
    public const string CarSideFrontViews = "vehicles/threequarters/";
}
