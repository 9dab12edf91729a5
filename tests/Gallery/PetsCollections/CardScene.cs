using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Gallery.LiveEvents;
using HoardQuest.Gallery.Slot;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Gallery.PetsCollections;

/// <summary>Albums as the game ships them, with some of their cards.</summary>
public abstract class CardScene : SlotScene
{
    private const int LastOpenAlbum = 5;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected virtual int FullAlbum => 1;

    protected CombinedCollectionsModel Albums { get; private set; } = null!;

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        var settings = SampleEvents.Read<CollectionsSettings>();
        var data = CollectionsDataResponseToBaseCollectionsDataAdapter.Convert(settings, SampleEvents.Read<CampaignSettings>());
        CollectionsModel player = new(
            data.Collections.Keys.Where(static id => id <= LastOpenAlbum)
                .ToDictionary(static id => id, static id => new CollectionParameters { id = id }),
            data.Cards.Values.Where(card => card.collectionId == FullAlbum || (card.collectionId <= LastOpenAlbum && card.id % 4 != 1))
                .ToDictionary(
                    static card => card.id,
                    static card => new CollectionCardParameters { id = (int)card.id, count = 1 + (int)(card.id % 3) }));
        Albums = new CollectionsModelAndDataCombinator(player, data, systems.Container.Resolve<ISpriteLoader>()).CombineModelWithData();
        systems.Container.Rebind<ICombinedCollectionsModel>(Albums);
        Open(systems);
    }

    protected abstract void Open(GameSystems systems);

    protected IReadOnlyList<NewCard> Draw(params long[] cards) =>
        [.. cards.Select((id, place) => new NewCard(
            Albums.Collections.Values.SelectMany(static album => album.Cards).First(card => card.Id == id), place % 2 == 0))];
}

/// <summary>The shelves with their albums.</summary>
public sealed class Albums : CardScene
{
    protected override void Open(GameSystems systems)
    {
        View.Enabled = false;
        Collection room = new();
        room.Initialization(new(4, 2), default);
        systems.Stage.Permanent.Insert(0, room).Find<CollectionsView>()!.Show(Albums.Collections.Values
            .Select(static album => album.IsLocked.Value
                ? new LockedCollectionView(album)
                : (Node)new CollectionView(album, static () => { }))
            .Append(new ChestsView(static () => { })));
    }

    // A click must not close the card while it still waits for its pictures.
    public override void Play(HeadlessGame game)
    {
        var card = Windows.Show(new CollectionCardWindow(Draw(22)[0].Card));
        bool waits = card.IsAwaited;
        game.Click(card);
        if (!waits || !card.IsActive)
        {
            throw new InvalidOperationException($"It waited: {waits}. It is still there: {card.IsActive}.");
        }
    }
}

/// <summary>An album that isn't full yet.</summary>
public sealed class AlbumOpen : CardScene
{
    protected override void Open(GameSystems systems) => Windows.Show(new CollectionWindow([.. Albums.Collections.Values], 2));

    public override void Play(HeadlessGame game)
    {
        // Each album names different rewards, some in longer texts, so all of them are checked.
        var window = game.Stage.FindAll<CollectionWindow>().Single();
        while (window.RightButton.Enabled)
        {
            window.RightButton.Click();
            SmallTexts.Refuse(game);
        }
    }
}

/// <summary>A full album that pays.</summary>
public sealed class AlbumFull : CardScene
{
    protected override void Open(GameSystems systems) => Windows.Show(new CollectionWindow([.. Albums.Collections.Values], 0));
}

/// <summary>A card from near by.</summary>
public sealed class CardNear : CardScene
{
    protected override void Open(GameSystems systems) => Windows.Show(new CollectionCardWindow(Draw(22)[0].Card));
}

/// <summary>The party for a full album.</summary>
public class AlbumParty : CardScene
{
    public override double At => 3;

    protected override int FullAlbum => 2;

    protected override void Open(GameSystems systems) => Windows.Show(new CollectionCompletedWindow(Albums.Collections[FullAlbum]));
}

/// <summary>A full album frees a pet.</summary>
public sealed class AlbumPet : AlbumParty
{
    protected override int FullAlbum => 1;
}

/// <summary>A full album that pays a chest, which has the longest name.</summary>
public sealed class AlbumChest : AlbumParty
{
    protected override int FullAlbum => 7;
}

/// <summary>A wooden chest with three cards.</summary>
public sealed class ChestWooden : CardScene
{
    public override double At => 3;

    protected override void Open(GameSystems systems) => Windows.Show(new ChestWindow(1, Draw(15, 12, 27), Task.FromResult(true)));
}

/// <summary>A golden chest with six cards, the last of which fills an album.</summary>
public sealed class ChestGolden : CardScene
{
    public override double At => 4.5;

    protected override void Open(GameSystems systems) =>
        Windows.Show(new ChestWindow(3, Draw(15, 12, 27, 4, 22, 40), Task.FromResult(true)) { IsAlbumFull = static () => true });
}

/// <summary>The chest before it opens.</summary>
public sealed class ChestShut : CardScene
{
    protected override void Open(GameSystems systems) => Windows.Show(new TempChestWindow(2));
}
