/*
 * Builds a card that tells the player what is still to be reached before a caged pet comes free,
 * with a goal picture, a sentence, a bar and the pet's face. Both public Show overloads work out a
 * share and a goal picture and hand them to the private Show, which refills the same nodes, so one
 * card can serve several pets in turn. None of them touches IsShown, so the caller has to fade the
 * card in and out.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.PetsCollections.Collections;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>What sets a pet free, and how far the player is on the way there.</summary>
public sealed class CagedPetCard : FadingPanel
{
    private readonly Node _goal = new() { Place = (40, 40, 264, 330) };
    private readonly Label _words = new("") { Font = Fonts.Heading, FontSize = 42, Wraps = true, Place = (330, 44, 530, 190) };
    private readonly Bar _bar = new(Pictures.BarFrame, Pictures.BarFillGold, unit: 92f / 88) { Place = (360, 258, 470, 92) };
    private readonly Picture _face = new(Pictures.IconPet) { Place = (760, 230, 140, 140) };

    public CagedPetCard()
    {
        Place = (90, 1300, 900, 420);
        Children = [new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch }, _goal, _words, _bar, _face];
    }

    /// <summary>Shows which village the player has to reach before pets can be visited.</summary>
    public void Show(IPet pet, int village, int needed) =>
        Show(
            pet,
            (float)village / needed,
            [
                new Picture(Pictures.WindowInset)
                {
                    // The inset is centred in the goal's height of 330, as 33 + 264 + 33 = 330.
                    Place = (0, 33, 264, 264), Children = [new Picture(Pictures.IconVillage) { Place = (22, 20, 220, 220) }],
                },
            ],
            Texts.ScreenPetsUnlockAt,
            needed);

    /// <summary>Shows the album whose prize the pet is.</summary>
    public void Show(IPet pet, CombinedCollectionModel album, Translated title) =>
        Show(
            pet,
            (float)album.CompletedCount / Math.Max(1, album.NeedCount),
            [new Picture(CollectionView.CoverOf(album.Id)) { Anchor = Anchor.Stretch }, .. CollectionView.Cover(album)],
            Texts.ScreenPetsUnlockWith,
            title);

    /// <summary>
    /// The callers cast to float before they divide, so village 3 of 12 arrives here as a share of
    /// 0.25 and not as 0.
    /// </summary>
    private void Show(IPet pet, float share, IEnumerable<Node> goal, TextKey key, params object?[] parameters)
    {
        // The goal's nodes are made anew for each call, so the previous ones are destroyed first.
        _goal.DestroyChildren();
        _goal.Children = [.. goal];
        _words.SetKey(key, parameters);
        _bar.Value = share;
        _face.Id = new PictureId($"pet/{pet.ID}-face");
    }
}
