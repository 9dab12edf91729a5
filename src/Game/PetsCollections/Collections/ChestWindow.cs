using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Protocol.PetsCollections;
using Curve = HoardQuest.Engine.Motion.Curve;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>A card that has just come out of a chest.</summary>
public sealed record NewCard(CombinedCollectionCardModel Card, bool IsFirst);

/// <summary>Opens a chest: its cards fly out one by one and are uncovered.</summary>
public sealed class ChestWindow : SpotlightWindow<ChestWindow>, IWindowAnalytics
{
    /// <summary>Where the light round an open chest comes from.</summary>
    public const float ChestHeight = 1200;

    private const float FadeInTime = 0.5f;
    private const float FadeOutTime = 0.25f;
    private const float OpensAfter = 0.1f;
    private const float FlightTime = 0.25f;
    private const float MakesRoomIn = 0.3f;
    private const float SmallChest = 0.74f;
    private const float SmallChestSinks = 122;
    private const float PauseAfterCards = 0.75f;
    private const float TimeToLook = 2;
    private const float TimeToRead = 1.5f;
    private const float TimeToStop = 0.4f;

    // Little is seen at first, then the rest all at once.
    private static readonly Curve Uncovering = Curve.Flat(
        (0, 0), (0.6249202f, 0.19394284f), (0.6521923f, 0.23737143f), (0.66582835f, 0.26502857f),
        (0.67946434f, 0.30862856f), (0.69310015f, 0.3304f), (0.7067362f, 0.3878286f), (0.7203723f, 0.4333714f),
        (0.7340084f, 0.48834285f), (0.7476444f, 0.5386857f), (0.7612804f, 0.6110857f), (0.77491647f, 0.67714286f),
        (0.7885525f, 0.7745714f), (0.80218863f, 0.83537143f), (0.8158247f, 0.85531425f), (1, 1));

    private readonly Label _collectionUnlockedText = new(Texts.CardsReadyText)
    {
        Font = Fonts.SmallButton, Wraps = true, Place = (140, 1590, 800, 150), Scale = 0,
    };

    private readonly Node _darkness = new() { Anchor = Anchor.Stretch };
    private readonly Button _next;
    private readonly Figure _chest;
    private readonly IReadOnlyList<NewCard> _cards;
    private readonly Task<bool> _given;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly PictureStore _pictures = null!;
    private bool _hasLeftByItself;

    /// <param name="chest">Its number.</param>
    /// <param name="cards">What is in it.</param>
    /// <param name="given">Whether the server gives the player the cards. They stay in the chest until it has answered.</param>
    public ChestWindow(int chest, IReadOnlyList<NewCard> cards, Task<bool> given)
        : base(Glory.Cards, ChestHeight)
    {
        _chest = CreateChest(chest);
        (_cards, _given) = (cards, given);
        Insert(0, _darkness);
        Add(_chest);
        Add(new Picture(Pictures.WindowRibbon) { Place = (200, 150, 680, 174) });
        Add(new Label(Texts.CardsNewTitle) { Font = Fonts.Title, Place = (330, 176, 420, 94) });
        Add(_collectionUnlockedText);
        _next = Add(new Button(Buttons.Green, Texts.CommonNext) { Place = (340, 1750, 400, 124), Scale = 0, Pressed = Leave });
    }

    /// <summary>
    /// Whether there is a bright screen behind the window. It grows dark before the chest can be seen, or it would shine through the chest.
    /// Otherwise the same chest is there already, and the window fades in as one picture, so that the chest doesn't flicker.
    /// </summary>
    public bool IsOverScreen
    {
        init
        {
            FadesAsOne = !value;
            _darkness.Children = value ? [Glory.Cards.CreateSky(), Glory.Cards.CreateSky()] : [];
        }
    }

    /// <summary>Tells whether a full album waits to be celebrated, once the player has the cards.</summary>
    public Func<bool> IsAlbumFull { get; init; } = static () => false;

    /// <summary>Raised when the window is about to close and a full album waits to be celebrated.</summary>
    public event Action? OnCollectButtonClicked;

    protected override float FadeTime => ActivatableState == ActivatableState.ToInactive ? FadeOutTime : FadeInTime;

    /// <summary>Creates the chest with this number, at its place on the screen.</summary>
    public static Figure CreateChest(int number)
    {
        FigureId[] chests = [Figures.Chest1, Figures.Chest2, Figures.Chest3];
        return new Figure(chests[number - 1]) { Place = (174, 880, 732, 732), Clip = "idle" };
    }

    /// <summary>Fetches what all cards are drawn with.</summary>
    public static Task FetchCards(PictureStore pictures) => pictures.Load("card");

    protected override void Begin()
    {
        var pictures = FetchCards(_pictures);
        _chest.Player.Heard += (what, _) =>
        {
            if (what == "open")
            {
                BringCardsAfter(pictures).Forget();
            }
        };

        Motions.Wait(OpensAfter, Open).OwnedBy(this);
        Motions.Wait(FadeTime, _darkness.Destroy).OwnedBy(this);
    }

    // If the window closes by itself, the player may be about to press its button. For a moment it keeps that press from what lies behind,
    // which may be a shop that sells chests.
    protected override void Faded()
    {
        if (_hasLeftByItself)
        {
            Motions.Sequence().Wait(TimeToStop).Call(base.Faded).OwnedBy(this);
        }
        else
        {
            base.Faded();
        }
    }

    private void Open()
    {
        _audio.PlaySound(Sounds.ChestOpening);
        if (_cards.Count > CardPlaces.LargestRow)
        {
            MakeRoom();
        }

        _chest.Player.Play("open");
        _chest.Player.Queue("loop");
    }

    // A second row of cards would lie on the lid of the chest.
    private void MakeRoom()
    {
        _chest.ScaleTo(SmallChest, MakesRoomIn).OwnedBy(_chest);
        Motions.To(_chest.Y, _chest.Y - SmallChestSinks, MakesRoomIn, y => _chest.Y = y).OwnedBy(_chest);
    }

    // A slow computer may need longer for the pictures than the chest for its lid.
    private async Task BringCardsAfter(Task pictures)
    {
        await pictures;
        if (!await _given)
        {
            Close();
        }
        else if (Exists)
        {
            BringCards();
        }
    }

    private void BringCards()
    {
        var sequence = Motions.Sequence().OwnedBy(this);
        for (int i = 0; i < _cards.Count; i++)
        {
            Bring(sequence, _cards[i], CardPlaces.Of(i, _cards.Count));
        }

        sequence.Call(AllowClosing).Wait(PauseAfterCards);
        if (IsAlbumFull())
        {
            sequence.Append(_collectionUnlockedText.ScaleTo(1, FlightTime, from: 0)).Wait(TimeToRead).Call(LeaveByItself);
        }
        else
        {
            sequence.Wait(TimeToLook).Call(LeaveByItself);
        }
    }

    private void Bring(Sequence sequence, NewCard found, CardPlace place)
    {
        CardView card = new(found.Card.Rarity, found.Card.Title, found.Card.Sprite);
        CardLight light = new(found.Card.Rarity);
        var whole = Add(new Node { Anchor = Anchor.TopLeft, Position = place.Middle, Scale = 0, Children = [light, card] });
        whole.MoveTo(2);
        var start = whole.PositionAt(_chest.ToWindow(_chest.PointAt("cards")));
        light.DoIdle();
        sequence
            .Call(() => _audio.PlaySound(Sounds.ScrollAppear))
            .Append(Motions.To(start, place.Middle, FlightTime, position => whole.Position = position))
            .Join(whole.ScaleTo(place.Scale, FlightTime, from: 0))
            .Call(() =>
            {
                whole.MoveToTop();
                light.DoAction();
                _audio.PlaySound(found.Card.Rarity is CardRarity.Rare or CardRarity.Immortal ? Sounds.CardRare : Sounds.CardUncover);
                Motions.To(0, 1, CardLight.ActionTime / 2, card.Uncover).SetEase(Uncovering).OwnedBy(card);
                if (found.IsFirst)
                {
                    ShowNew(card);
                }
            });
    }

    private void ShowNew(CardView card)
    {
        var badge = card.Add(new Picture(Pictures.ButtonGreen)
        {
            Place = (72, -26, 156, 70), Unit = 0.42f, Scale = 0,
            Children = [new Label(Texts.CardsNewCaption) { Font = Fonts.CaptionOnPicture, FontSize = 36, Place = (14, 6, 128, 50) }],
        });
        Pop(badge, FlightTime).OwnedBy(badge);
    }

    private void AllowClosing() => Pop(_next, FlightTime).OwnedBy(_next);

    private void LeaveByItself()
    {
        _hasLeftByItself = this.IsActive;
        Leave();
    }

    private void Leave()
    {
        if (!this.IsActive)
        {
            return;
        }

        if (IsAlbumFull())
        {
            OnCollectButtonClicked?.Invoke();
        }

        Close();
    }
}
