/*
 * Checks how quality suffixes are added to bundle paths, how they are recognised again, and how a
 * table finds the suffix for a mode, paradigm and number of players.
 */
using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Tests.Render;

/// <summary>Names of scenes and bundles that come in several qualities.</summary>
public sealed class QualityNamesTests : GameTest
{
    /// <summary>
    /// Suffixes are split at slashes and matched to folders from the end: "x/" has an empty last
    /// part, so b gets the x and c stays. If folders run out, the suffix becomes a folder itself,
    /// as in "_x/c_y". The result is in lower case and loses its final slash.
    /// </summary>
    [Theory]
    [InlineData("Bundles/Tracks/City/", "_hd", "bundles/tracks/city_hd")]
    [InlineData("Bundles/Tracks/City/", "_lod/_hd", "bundles/tracks_lod/city_hd")]
    [InlineData("a/b/c", "x", "a/b/c")]
    [InlineData("a/b/c", "x/", "a/bx/c")]
    [InlineData("a/b/c", "/_x", "a/b/c_x")]
    [InlineData("c", "_x/_y", "_x/c_y")]
    public void QualitySuffixesAreAppendedToTheLastFoldersOfAPath(string path, string formatting, string expected) =>
        Assert.Equal(expected, GraphicsQualityHelper.FormatBundlePath(path, formatting));

    [Fact]
    public void NamesWithoutAQualityVariantStayUnchanged()
    {
        Assert.Equal("Menu", GraphicsQualityHelper.ComputeQualityProfiledSceneName("Menu"));
        // The path is still put in lower case, but keeps its final slash.
        Assert.Equal("a/b/", GraphicsQualityHelper.FormatSafeBundlePath("A/b/", "_hd;_sd"));
        // Semicolons separate the alternatives. One match is enough, and letter case is ignored.
        Assert.True(GraphicsQualityHelper.IsAssetBundleWithFormatRules("a/b_hd", "_sd;_HD"));
        Assert.False(GraphicsQualityHelper.IsAssetBundleWithFormatRules("a/b", "_sd;_HD"));
    }

    [Fact]
    public void QualitySuffixIsFoundByModeParadigmAndPlayerCount()
    {
        var table = DataAsset.Create<ResourceQualitiesFormattingCollection>();
        var light = new ResourceQualitiesFormatting { ScenesSuffix = "_light" };
        table[GraphicsQualityMode.High, GraphicParadigm.Physical, MultiPlayerMode.TwoPlayers] = light;
        Assert.Same(light, table[GraphicsQualityMode.High, GraphicParadigm.Physical, MultiPlayerMode.TwoPlayers]);
        // A missing entry yields an empty suffix instead of an exception.
        Assert.Equal("", table[GraphicsQualityMode.High, GraphicParadigm.Physical, MultiPlayerMode.SinglePlayer].ScenesSuffix);
        // All is compared like any other key and doesn't stand for Physical.
        Assert.False(table.Exists(GraphicsQualityMode.High, GraphicParadigm.All, MultiPlayerMode.TwoPlayers));
    }
}
