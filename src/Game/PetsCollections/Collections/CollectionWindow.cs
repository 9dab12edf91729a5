/*
 * Lets the player leaf through the albums, look at single cards and collect the reward of a full
 * one. The window and its controls are built once; Show fills them for one album and makes its
 * card tiles anew. Created, both arrows and Collect all go through Show, so it is the one place
 * that brings the sheet up to date. The current album is known by its place in the given list, and
 * all texts and counts come from there.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.PetsCollections;
using R3;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>An open album: its cards, what it pays, and the ways to its neighbours.</summary>
public sealed class CollectionWindow : PanelWindow<CollectionWindow>, IWindowAnalytics
{
    private const float SheetWidth = 1040;
    private const float SheetHeight = 1580;
    /// <summary>
    /// Makes the cards a little narrower than the 308 of a grid cell, so that gaps remain between
    /// them.
    /// </summary>
    private const float CardScale = 284f / 300;
    private const float ButtonTime = 0.5f;
    private const int MostCardsWithStory = 6;

    private readonly IReadOnlyList<CombinedCollectionModel> _collections;
    private readonly Picture _icon = new(Pictures.CollectionsAlbum1) { Place = (66, 92, 150, 150) };
    private readonly Bar _bar = new(Pictures.BarFrame, Pictures.BarFillGold) { Place = (230, 126, 300, 88) };
    private readonly Label _count = new("") { Font = Fonts.Counter, Anchor = Anchor.Center };
    private readonly Label _text = new("") { Font = Fonts.Body, FontSize = 32, Wraps = true, Place = (26, 5, 368, 126) };
    private readonly Label _story = new("") { Font = Fonts.Body, FontSize = 38, Wraps = true, Place = (28, 336, 800, 80) };
    private readonly Picture _scene = new(Pictures.ViewDusk)
    {
        Place = (92, 254, 856, 330),
        Children =
        [
            new Picture(Pictures.CollectionsLanternTrail) { Place = (160, 70, 250, 250) },
            new Picture(Pictures.PoseRaccoonAmazed) { Place = (440, -10, 330, 340) },
        ],
    };

    /// <summary>
    /// Three columns of 308 make the 924 that Show gives as the width; change them together.
    /// </summary>
    private readonly Grid _itemsRoot = new(3, 308, 426);
    [Inject] private readonly ITextTable _texts = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly IGlobalCollectionsController _controller = null!;
    [Inject] private readonly Stage _stage = null!;
    /// <summary>
    /// The place in the list, not the id of the album. The controller needs Current.Id.
    /// </summary>
    private int _id;
    /// <summary>
    /// Kept so that the next album can stop the motion of the button before it starts its own.
    /// </summary>
    private Motion? _buttonMotion;

    /// <param name="collections">The albums as they stand on the shelf.</param>
    /// <param name="place">Which of them to open, counted from 0.</param>
    public CollectionWindow(IReadOnlyList<CombinedCollectionModel> collections, int place)
        : base(SheetHeight, Texts.CardsTitle)
    {
        (_collections, _id) = (collections, place);
        Panel.Place = (20, 240, SheetWidth, SheetHeight);
        CloseButton!.X = -62;
        _bar.Add(_count);
        _scene.Add(_story);
        Panel.Add(_icon);
        Panel.Add(_bar);
        Panel.Add(new Picture(Pictures.WindowRow) { Place = (552, 94, 420, 146), Children = [_text] });
        Panel.Add(_scene);
        Panel.Add(_itemsRoot);
        Panel.Add(LeftButton = Arrow(108, isLeft: true));
        Panel.Add(RightButton = Arrow(SheetWidth - 258, isLeft: false));
        // Starts hidden and dead, and ShowReward wakes it when the album can pay. It lies last in
        // the panel, in front of the rest.
        Panel.Add(CollectButton = new Button(Buttons.Green.Large(), Texts.CommonCollect)
        {
            Place = (310, SheetHeight - 72, 420, 132), Scale = 0, Interactable = false, Pressed = () => Collect().Forget(),
        });
    }

    public Button LeftButton { get; }

    public Button RightButton { get; }

    public Button CollectButton { get; }

    /// <summary>
    /// Both values are 0, so the window leaves without a closing motion.
    /// </summary>
    protected override (float Scale, float Seconds) Exit => default;

    private CombinedCollectionModel Current => _collections[_id];

    protected override void Created()
    {
        base.Created();
        // Not in the constructor, because the reward text needs the injected text table.
        Show(_id);
    }

    private Button Arrow(float left, bool isLeft) =>
        new(Buttons.Round, new Picture(Pictures.IconArrow) { Place = (36, 32, 78, 78), IsFlipped = isLeft })
        {
            // Reads the place when pressed and not when built, so the same button goes on from
            // album to album.
            Place = (left, SheetHeight - 68, 150, 150), Pressed = () => Show(_id + (isLeft ? -1 : 1)),
        };

    /// <summary>
    /// The place must lie within the list; this is not checked here. The arrows keep to it because
    /// they are switched off at the ends.
    /// </summary>
    private void Show(int place)
    {
        _id = place;
        Title!.SetKey(Current.Title);
        (_icon.Id, _icon.Enabled) = (Current.Sprite ?? _icon.Id, Current.Sprite is not null);
        _bar.Value = (float)Current.CompletedCount / Current.NeedCount;
        _count.SetText($"{Current.CompletedCount}/{Current.NeedCount}");
        // With 10 albums, place 0 has no left arrow and place 9 no right one, as 9 + 1 is not
        // below 10.
        LeftButton.Enabled = place > 0;
        RightButton.Enabled = place + 1 < _collections.Count;
        // The old tiles must go first, or the cards of two albums would share the grid.
        _itemsRoot.DestroyChildren();
        // Cards the player has come first, then the missing ones, both from the lowest rarity up.
        // The sort is stable, so equal cards keep the order of the model.
        foreach (var card in Current.Cards.OrderByDescending(static card => card.Count.CurrentValue > 0).ThenBy(static card => card.Rarity))
        {
            _itemsRoot.Add(Tile(card));
        }

        // Only a thin album has room for its story, in place of a row of cards.
        _scene.Enabled = Current.Cards.Count <= MostCardsWithStory;
        // Both places end at 1524. With the scene there is room for two rows, 2 * 426 = 852, which
        // is six cards; without it for three rows, 3 * 426 = 1278, which is nine.
        _itemsRoot.Place = _scene.Enabled ? (58, 672, 924, 852) : (58, 246, 924, 1278);
        _story.SetKey(Current.Description);
        ShowReward();
    }

    /// <summary>
    /// A missing card stays covered and cannot be pressed. One that is there is uncovered, opens
    /// its large view on a click, and has a badge with the number if there are two or more.
    /// </summary>
    private Node Tile(CombinedCollectionCardModel card)
    {
        int count = card.Count.CurrentValue;
        CardView view = new(card.Rarity, card.Title, card.Sprite) { Scale = CardScale };
        if (count == 0)
        {
            return view;
        }

        view.Uncover(1);
        if (count > 1)
        {
            view.Add(new Picture(Pictures.HudBadge)
            {
                Place = (236, -10, 72, 72),
                Children = [new Label($"{count}") { Font = Fonts.CaptionOnPicture, FontSize = 38, Anchor = Anchor.Center, Y = 2 }],
            });
        }

        // Added last, so it covers the whole card, badge included. The lambda holds the card
        // itself and does not depend on which album is open later.
        view.Add(new TouchArea { Anchor = Anchor.Stretch }).Clicked += () =>
        {
            _audio.PlaySound(Sounds.ButtonOnclick);
            _windows.Show(new CollectionCardWindow(card));
        };
        return view;
    }

    /// <summary>
    /// The text and the button go by the same flag: either the reward can be taken, or the text
    /// lists what the album pays.
    /// </summary>
    private void ShowReward()
    {
        bool isReady = Current.CanBeCollected;
        if (isReady)
        {
            _text.SetKey(Texts.WindowCollectionRewardsSetCompleted);
        }
        else
        {
            _text.SetKey(Texts.CollectionRewardsRewards, new TranslatedWithParamsTranslationParams([.. Current.Rewards.Select(NameOf)]));
        }

        CollectButton.Interactable = isReady;
        // Without this, quick leafing would leave two motions pulling the scale in different
        // directions.
        _buttonMotion?.Kill();
        _buttonMotion = CollectButton.ScaleTo(isReady ? 1 : 0, ButtonTime).OwnedBy(this);
    }

    /// <summary>
    /// A pet is named by its type and value together and has no amount. A chest that gives no
    /// RewardItem is named as a wooden one. The rest show their name with a shortened amount.
    /// </summary>
    private Translated NameOf(CollectionRewardSettings reward) => reward.type switch
    {
        CollectionDataRewardType.UnlockPet => new(_texts, new TextKey(reward.type.GetRewardName() + reward.value)),
        CollectionDataRewardType.Chest =>
            new(_texts, (RewardItem.Of(reward.type, reward.value)?.Type ?? ResourceType.WoodenChest).GetResourceName()),
        _ => new(_texts, new TextKey(reward.type.GetRewardName()), RewardText.Short(reward.value)),
    };

    private async Task Collect()
    {
        // Comes before the first await, so a second press cannot send the request twice. Show
        // decides afterwards whether the button works again, for instance when the album can still
        // be collected.
        CollectButton.Interactable = false;

        // If the player went elsewhere now, the room of a new pet would open there.
        using var payment = Hold();
        var counters = _stage.Find<PlayerPanel>();
        // Taken before the request, so the panel is already waiting when the goods arrive. It is
        // released when the method ends, also after an exception. Without a panel on the stage
        // both this and Receive are skipped.
        using var hold = counters?.AwaitGoods();
        var goods = await _controller.Collect(Current.Id);
        // The window may have gone during the request, and then its panel must not be touched.
        if (Exists)
        {
            // The goods start from the middle of the panel, one order above the window, so that
            // they fly in front of it. A window without an order counts as 0.
            counters?.Receive(goods, Panel.ToWindow(Panel.Rectangle.Center), (Order ?? 0) + 1);
            // Reads the model again, so the button and the text follow what the payment changed.
            Show(_id);
        }
    }
}
