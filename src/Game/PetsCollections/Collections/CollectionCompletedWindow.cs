using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Celebrates a full album, counts its rewards up and pays them.</summary>
public sealed class CollectionCompletedWindow : GiftWindow<CollectionCompletedWindow>, IWindowAnalytics
{
    private const float PopTime = 0.35f;
    private const float RibbonTime = 0.25f;
    private const float PartyTime = 0.9f;
    private const float PartyStays = 4;
    private const int ShownRewards = 3;

    private readonly CombinedCollectionModel _currentCollection;
    private readonly Node _ribbon = Ribbon(Texts.CollectionWindowCompletedTitle, (110, 190, 860, 229), 88);
    private readonly Node _album;
    private readonly Party _party = new() { Place = (0, 0, 1080, 1080) };
    private readonly Label _titleText = new("") { Font = Fonts.Spin, FontSize = 54, Place = (90, 966, 900, 76) };
    private readonly Label _petText = new(Texts.CollectionWindowCompletedRewardPet)
    {
        Font = Fonts.Heading, FontSize = 38, Place = (48, 220, 188, 60),
    };

    [Inject] private readonly ITextTable _texts = null!;
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly IGlobalCollectionsController _controller = null!;
    [Inject] private readonly IVillageModel _village = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;

    public CollectionCompletedWindow(CombinedCollectionModel collection)
        : base(720, Texts.CommonCollect, (280, 1470, 520, 164), Glory.Cards)
    {
        _currentCollection = collection;
        Goods.Place = (60, 1080, 960, 300);
        _album = new Node
        {
            Place = (340, 452, 400, 500),
            Children =
            [
                new Picture(Pictures.CollectionsAlbumFull) { Anchor = Anchor.Stretch },
                new Label($"{collection.CompletedCount}/{collection.NeedCount}")
                {
                    Font = Fonts.Heading, FontSize = 50, Place = (105, 356, 214, 66),
                },
            ],
        };
        if (collection.Sprite is { } emblem)
        {
            _album.Insert(1, new Picture(emblem) { Place = (107, 108, 210, 210) });
        }

        Children = [_party, _ribbon, _album, _titleText, Goods, CollectButton];
        foreach (var reward in collection.Rewards.Take(ShownRewards))
        {
            Show(reward);
        }
    }

    /// <summary>What a chest is called that comes with an album.</summary>
    public static TextKey NameOfChest(string chest) => chest switch
    {
        "chest_2" => Texts.CollectionWindowCompletedRewardChestMedium,
        "chest_3" => Texts.CollectionWindowCompletedRewardChestHeavy,
        _ => Texts.CollectionWindowCompletedRewardChestLight,
    };

    protected override void Created()
    {
        _titleText.SetKey(Texts.CollectionWindowCompletedText, new Translated(_texts, _currentCollection.Title));
        if (PetVisits.LaterVillage(_village, _settings) is { } later)
        {
            _petText.SetKey(Texts.CollectionWindowCompletedRewardPetLater, later);
        }
    }

    protected override void Begin()
    {
        base.Begin();
        _audioManager.PlaySound(Sounds.AlbumFilled);
        _ribbon.ScaleTo(1, RibbonTime, from: 2.5f).OwnedBy(this);
        Pop(_album, PopTime).OwnedBy(this);
        Motions.Wait(0.5f, () => _party.Fall(PartyTime, PartyStays)).OwnedBy(this);
    }

    protected override Task Claim() => _controller.Collect(_currentCollection.Id);

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick)
        {
            CollectButton.Click();
        }
    }

    private void Show(CollectionRewardSettings reward)
    {
        if (RewardItem.Of(reward.type, reward.value) is { } goods)
        {
            Offer(goods, 284, 300);
        }
        else if (reward.type == CollectionDataRewardType.UnlockPet)
        {
            Goods.Add(new Picture(Pictures.WindowGoods)
            {
                Width = 284,
                Height = 300,
                Children =
                [
                    new Picture(new PictureId($"pet/{reward.value}-face")) { Place = (35, 0, 214, 214) },
                    _petText,
                ],
            });
        }
    }
}
