using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;

namespace HoardQuest.Game.Foundation.Scenes;

public static class PictureStoreExt
{
    /// <summary>
    /// Done when all that is in view can be drawn. Pictures that haven't been drawn for a while are unloaded,
    /// and load again once they are drawn, even behind clouds.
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
