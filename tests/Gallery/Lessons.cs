using HoardQuest.Game.Tests.TutorialPages;

namespace HoardQuest.Gallery;

/// <summary>Draws each page of the tutorial in the moment in which the player reads it, in the real game.</summary>
internal static class Lessons
{
    public static void Draw(Studio studio, string folder, string language, string? only)
    {
        foreach (var course in Course.All.Where(course => only is null || course.Name == only))
        {
            PlayedGame.Play(
                game =>
                {
                    Pupil pupil = new(game) { Reads = true };
                    int pages = 0;
                    pupil.Sees += page => studio.Draw(game.Game, Path.Combine(folder, $"{course.Name}-{++pages:00}-{page}.{language}.png"));
                    course.Take(pupil);
                },
                newcomer: course.Prepare,
                around: around => studio.Open(around) with { Languages = [language] });
        }
    }
}
