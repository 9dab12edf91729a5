/*
 * Checks that the visible pictures of a building's stars all lie on one page of the picture store,
 * so that none has to wait for another page.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Village.Building;

namespace HoardQuest.Game.Tests.Village;

/// <summary>The stars below a building.</summary>
public sealed class StageStarsTests
{
    [Fact]
    public void Stars_and_their_plate_come_into_view_together()
    {
        using PictureStore pictures = new(ArtFolder.Read(Path.Combine(AppContext.BaseDirectory, "content")), device: null);

        var pages = new StageStars().FindAll<Picture>()
            .Where(static picture => picture.Alpha > 0).Select(picture => pictures.Get(picture.Id).Page);

        // Single also fails on an empty sequence, so stars without a visible picture can't pass.
        Assert.Single(pages.Distinct());
    }
}
