/*
 * Checks button texts and rewards for social actions, the sponsorship step of a level, and the
 * list of friends to invite. The constructor loads the texts, puts the managers on one object
 * beside a disabled game, and signs in the test network before the social gameplay manager is
 * initialised. After 60 frames the tests call the managers directly. The friend test gives the
 * network a prepared reply and reads the outcome from the cards of a scrolling list.
 */
using GameSettings;
using Social;
using SocialGameplay;
using Zorvik.Assets.Ui;
using Zorvik.Tests.Game;
using Zorvik.Tests.Localization;
using Zorvik.UI;

namespace Zorvik.Tests.Social;

/// <summary>Tests rewards for sharing and sponsoring, and invitations by name. The game's own social network, the club, doesn't offer them.</summary>
public sealed class SocialRewardsTests : GameTest
{
    private readonly TestNetwork _network;

    public SocialRewardsTests()
    {
        TestTexts.Load(("SOCIAL_CONNECT", "Join"), ("SOCIAL_SHARE", "Share"), ("SOCIAL_VISITBUTTON", "Visit"));
        var holder = new SceneObject("managers");
        holder.AddComponent<SocialManager>();
        _network = TestNetwork.Use();
        holder.AddComponent<GameManager>().Enabled = false;
        holder.AddComponent<SharingAccountManager>();
        holder.AddComponent<SocialGameplayManager>();
        holder.AddComponent<SocialRewardsManager>();
        // Set before InitializeManager, so the manager finds the network signed in and no test has
        // to answer a sign-in question.
        _network.IsSignedIn = true;
        SocialGameplayManager.Instance.InitializeManager();
        StepFrames(60);
    }

    [Fact]
    public void SocialButtonsShowTheirActionAndReward()
    {
        SocialRewardsManager rewards = SocialRewardsManager.Instance;
        // An action without a button text gives an empty string, and so does a combination of two
        // actions, even though each of them has a text of its own.
        Assert.Equal(
            ["Join", "Share", "Visit", "", ""],
            new[]
            {
                SocialActionType.Connection,
                SocialActionType.PublicationRace,
                SocialActionType.SocialNetworkLike,
                SocialActionType.GodfatherLevelUp,
                SocialActionType.Connection | SocialActionType.SocialNetworkLike,
            }.Select(action => rewards.GetSocialButtonString(SocialType.Facebook, action))
        );
        // With an empty list, both actions get the identifier that includes a reward.
        Assert.Equal(SocialRewardsManager.ConnectionWithReward, rewards.GetCorrectIdentifier(SocialActionType.Connection, []));
        Assert.Equal(SocialRewardsManager.PublicationWithReward, rewards.GetCorrectIdentifier(SocialActionType.MediumImportantShare, []));
        // Only the tickets are written: the text starts with 3, and the 70 resource points are
        // left out.
        string tickets = rewards.FormatSocialRewards(
            new Purchase.ConsumablesDictionary { [Consumable.ResourcePoint] = 70f, [Consumable.KivoTicket] = 3f }
        );
        Assert.StartsWith("3 ", tickets);
        Assert.DoesNotContain("70", tickets);
        // A reward that isn't in the catalog is neither bought nor waited for.
        rewards.PurchaseSocialReward(SocialActionType.PublicationRace);
        Assert.False(rewards.WaitingForSocialReward);
    }

    [Fact]
    public void FirstSponsorshipStepConfiguredForALevelIsUsed()
    {
        var settings = new GodFathersSettings();
        settings.StepsByLevel.AddRange([
            new(3, GodFathersSettings.SponsorshipSteps.None),
            new(3, GodFathersSettings.SponsorshipSteps.GodfatherLevelUp),
            new(5, GodFathersSettings.SponsorshipSteps.GodfatherLevelUp),
        ]);
        // Level 2 has no entry and gives 0. Level 3 has two, and the first one, None, wins over
        // the second, so it also gives 0. Level 5 gives GodfatherLevelUp.
        Assert.Equal([0, 0, SocialActionType.GodfatherLevelUp], new[] { 2, 3, 5 }.Select(settings.RetrieveSponsorshipStepByLevel));

        var sponsors = new SceneObject("sponsors").AddComponent<GodFathersManager>();
        GameManager.Instance.PlayerProfile!.Rewards.AddRange([
            new RewardListPurchase { DeliveryType = RewardDeliveryType.Purchase },
            new RewardListEvent(),
        ]);
        new SceneObject("messages").AddComponent<Rewards.RewardMessageManager>();
        // Starting the manager removes the purchase reward from the profile and leaves the event
        // reward in place.
        sponsors.StartManager();
        Assert.IsType<RewardListEvent>(Assert.Single(GameManager.Instance.PlayerProfile.Rewards));
        sponsors.StopManager();
    }

    [Fact]
    public void InvitableFriendsAreFilteredByName()
    {
        string[] names = ["Ann", "Bob", "Cleo", "Dan", "Beth"];
        // The ID is the position in the list, so Ann is 0 and Beth is 4.
        IEnumerable<string> friends = names.Select(static (name, i) => $$"""{"id":"{{i}}","name":"{{name}}"}""");
        _network.Responses["GET me/invitable_friends"] = $$"""{"data":[{{string.Join(',', friends)}}]}""";
        GridLayoutGroupDynamic grid = UiKit.LongList(UiKit.Screen(), out UiRect template, 90f, 10f);
        grid.ScrollRect!.At(UiAnchor.TopLeft, 0f, 0f, 800f, 600f);
        // The list builds its rows from this template, so both cards are attached to it before
        // Init. A row shows two friends.
        var row = template.SceneObject.AddComponent<DoubleInvitableFriend>();
        row._leftCard = MakeCard(template);
        row._rightCard = MakeCard(template);
        var people = grid.SceneObject.AddComponent<InvitableFriendNavigator>();
        people._gridLayout = grid;
        StepFrames(2);
        people.Init();
        // Lets the reply arrive and the rows be filled.
        StepFrames(60);
        // Five friends at two per row need three rows: Ann and Bob, Cleo and Dan, then Beth alone
        // with the right card hidden.
        Assert.Equal(3, grid.NbVirtualChildren);
        DoubleInvitableFriend last = grid.GetActiveChildById(2)!.GetComponent<DoubleInvitableFriend>()!;
        Assert.Equal("Beth", last.LeftCard._friendName.Text);
        Assert.False(last.RightCard.SceneObject.ActiveSelf);

        people.OnSearchEndEdit("B");
        // Selects only the friends that match the search, here Bob and Beth. Clearing the search
        // brings back the other friends and keeps the selection.
        people.SelectAllFriends();
        people.OnSearchEndEdit("");
        Assert.Equal(["Bob", "Beth"], people.InvitableFriendsSelected.Select(static friend => friend.Name));
        DoubleInvitableFriend first = grid.GetActiveChildById(0)!.GetComponent<DoubleInvitableFriend>()!;
        Assert.True(first.RightCard._friendSelected.SceneObject.ActiveSelf);
        // The right card of row 0 is Bob. Removing him and selecting Ann twice gives Beth, Ann: a
        // repeated selection adds no second entry, and new friends go to the end.
        first.RightCard.Select(false);
        first.LeftCard.Select(true);
        first.LeftCard.Select(true);
        Assert.Equal(["Beth", "Ann"], people.InvitableFriendsSelected.Select(static friend => friend.Name));
    }

    /// <summary>
    /// Builds one half of a row with the parts a card fills in or switches on and off. The three
    /// marks are plain white shapes, since tests only ask whether they are active.
    /// </summary>
    private static InvitableFriendGameplayCard MakeCard(UiRect row)
    {
        UiRect place = UiKit.Box(row, "Card");
        var card = place.SceneObject.AddComponent<InvitableFriendGameplayCard>();
        card._friendName = UiKit.Text(place, UiStyle.Plain, "");
        card._friendPortrait = UiKit.Box(place, "Face").SceneObject.AddComponent<RawImage>();
        card._friendNotSelected = Mark();
        card._friendSelected = Mark();
        card._background = Mark();
        return card;

        Image Mark() => UiKit.Shape(place, null, Color.White);
    }
}
