/*
 * Checks that a picture asks its loader for a sprite when its UID changes, not whenever the sprite
 * is read.
 */
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization;

namespace Zorvik.Tests.Race;

/// <summary>Pictures beside drivers' names.</summary>
public sealed class GamertagPictureTests
{
    [Fact]
    public void EachSpriteIsRequestedOnce()
    {
        List<int> requests = [];
        var picture = new GamertagPicture(uid =>
        {
            // Returning null makes this the hard case: a failed load must be remembered too, or
            // all five reads would ask again.
            requests.Add(uid);
            return null;
        });
        Assert.Null(picture.Sprite);
        foreach (int uid in new[] { 3, 3, 4 })
        {
            picture.UID = uid;
            for (int frame = 0; frame < 5; frame++)
                Assert.Null(picture.Sprite);
        }
        Assert.Equal([3, 4], requests);
    }
}
