using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;

namespace HoardQuest.Game.Foundation.Scenes;

public static class PictureStoreExt
{
    /// <summary>
    /// Done when all that is in view can be drawn. Pictures that nobody has seen for a while are put away,
    /// and come back when they are drawn, be it behind clouds.
    /// </summary>
    public static async Task Arrival(this PictureStore pictures, GameLoop loop)
    {
        do
        {
            await loop.Frames.Pass(2);
        }
        while (pictures.IsLoading);
    }
}
