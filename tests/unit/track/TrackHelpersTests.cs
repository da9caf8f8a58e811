/*
 * Pins down how TrackHelpers reads and replaces the resolution suffix of a file path and splits
 * paths into parent, name and extension, working on plain strings without a scene.
 */
namespace Zorvik.Tests.Tracks;

public class TrackHelpersTests
{
    /// <summary>
    /// Backslashes become slashes, None drops the suffix, and "_LOW" matches despite its case.
    /// "_Highway" must not be read as High, so the new suffix is appended behind it.
    /// </summary>
    [Theory]
    [InlineData(@"dir\track_High.dat", TrackResolution.High, TrackResolution.Low, "dir/track_Low.dat")]
    [InlineData("dir/track_High.dat", TrackResolution.High, TrackResolution.None, "dir/track.dat")]
    [InlineData("a/b_LOW.dat", TrackResolution.Low, TrackResolution.Med, "a/b_Med.dat")]
    [InlineData("a/b_Highway", TrackResolution.None, TrackResolution.High, "a/b_Highway_High")]
    public void TrackResolutionIsReadAndReplacedInFileNames(
        string path,
        TrackResolution resolution,
        TrackResolution newResolution,
        string converted
    )
    {
        Assert.Equal(resolution, TrackHelpers.GetFilePathResolution(path));
        Assert.Equal(converted, TrackHelpers.ConvertFilePathResolution(path, newResolution));
    }

    [Fact]
    public void FilePathsWithoutFolderOrNameAreDecomposed()
    {
        Assert.Equal(("", "", "cfg"), TrackHelpers.DecomposeFilePath(".cfg"));
        Assert.Equal(".cfg", TrackHelpers.RemoveExtension(".cfg"));
        Assert.Equal("", TrackHelpers.GetPathName("name"));
        Assert.Equal("", TrackHelpers.GetParentPath("name"));
        Assert.Equal("c", TrackHelpers.GetPathName("a/b/c"));
        Assert.Equal("a/b", TrackHelpers.GetParentPath("a/b/c"));
    }
}
