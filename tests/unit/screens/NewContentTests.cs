using NewContent;
using Zorvik.Achievements;

namespace Zorvik.Tests.Ui;

public sealed class NewContentTests : GameTest
{
    [Fact]
    public void StoredNewContentBadgesAreClearedWhenTheGamePauses()
    {
        var manager = new SceneObject("News").AddComponent<NewContentManager>();
        StoredPrefsHelper.SetString(NewContentManager.NewContentsPlayerPrefKey, "12/Championship");
        manager.AddNewContent("13", NodeSpecificType.Championship, 1);
        GameLoop.Step();
        GameLoop.SetPaused(true);
        GameLoop.SetPaused(false);
        StoredPrefsHelper.TryGetString(NewContentManager.NewContentsPlayerPrefKey, out string stored);
        Assert.Equal("", stored);
    }

    [Theory]
    [InlineData(NodeSpecificType.HelpshiftButton, "HelpButton", NodeCategory.Helpshift)]
    [InlineData(NodeSpecificType.AchievementItem, "", NodeCategory.Achievement)]
    [InlineData(NodeSpecificType.CommonPShopIcon, "PShopDaridIcon", null)]
    public void OnlyUniqueNewContentNodesHaveASpecificHash(NodeSpecificType type, string name, NodeCategory? category)
    {
        Assert.Equal(name.Length > 0, NewContentHashFactory.CanGenerateSpecificHash(type, out string hash));
        Assert.Equal(name, hash);
        Assert.Equal(
            category,
            NewContentHierarchicalSettings.CategoryBySpecificType.TryGetValue(type, out NodeCategory found) ? found : null
        );
        Assert.Equal("42", NewContentHashFactory.GenerateCarDealerHash(42));
        Assert.Equal("", NewContentHashFactory.GenerateAchievementItemHash(null));
        Assert.Equal("gold", NewContentHashFactory.GenerateAchievementItemHash(new QuorAchievementProfile("gold")));
    }
}
