using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.PetsCollections.Collections;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>What sets a pet free: its album, with how full that is.</summary>
public sealed class CagedPetCard : Node
{
    private readonly Node _album = new() { Place = (40, 40, 264, 330) };
    private readonly Label _words = new("") { Font = Fonts.Heading, FontSize = 42, Wraps = true };
    private readonly Bar _bar = new(Pictures.BarFrame, Pictures.BarFillGold, unit: 92f / 88) { Place = (360, 258, 470, 92) };
    private readonly Picture _face = new(Pictures.IconPet) { Place = (760, 230, 140, 140) };

    public CagedPetCard()
    {
        Place = (90, 1300, 900, 420);
        Children = [new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch }, _album, _words, _bar, _face];
    }

    /// <summary>Says in which village pets begin.</summary>
    public void Say(TextKey key, params object?[] parameters) => Write(null, (60, 60, 780, 300), key, parameters);

    /// <summary>Shows the album that has to be filled.</summary>
    public void Show(CombinedCollectionModel album, IPet pet, TextKey key, params object?[] parameters)
    {
        Write(album, (330, 44, 530, 190), key, parameters);
        _face.Id = new PictureId($"pet/{pet.ID}-face");
        _bar.Value = (float)album.CompletedCount / Math.Max(1, album.NeedCount);
    }

    private void Write(CombinedCollectionModel? album, Place place, TextKey key, object?[] parameters)
    {
        _words.Place = place;
        _words.SetKey(key, parameters);
        (_album.Enabled, _bar.Enabled, _face.Enabled) = (album is not null, album is not null, album is not null);
        _album.DestroyChildren();
        if (album is not null)
        {
            _album.Children = [new Picture(CollectionView.CoverOf(album.Id)) { Anchor = Anchor.Stretch }, .. CollectionView.Cover(album)];
        }
    }
}
