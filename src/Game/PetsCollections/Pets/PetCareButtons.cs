using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Player;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>A button that gives a pet something, and shows how much of that the player has.</summary>
public abstract class PetCareButton : Button
{
    private static readonly Color Gold = new(0xFF, 0xF3, 0xB0);

    /// <param name="style">Its colour.</param>
    /// <param name="icon">What the pet gets.</param>
    /// <param name="caption">What is done with it.</param>
    /// <param name="countsOnPicture">Whether the stock stands on the picture, or below the caption.</param>
    protected PetCareButton(ButtonStyle style, PictureId icon, TextKey caption, bool countsOnPicture)
        : base(style)
    {
        Count = countsOnPicture
            ? new Label("") { Font = Fonts.Counter, FontSize = 44, Place = (14, 114, 102, 52) }
            : new Label("") { Font = Fonts.Counter, FontSize = 46, Color = Gold, Place = (116, 98, 144, 62) };
        Face.Children =
        [
            new Picture(icon) { Place = (16, 48, 98, 98) },
            new Label(caption)
            {
                Font = Fonts.SmallButton, FontSize = countsOnPicture ? 50 : 44,
                Place = countsOnPicture ? (116, 74, 144, 64) : (116, 44, 144, 56),
            },
            Count,
        ];
    }

    protected Label Count { get; }
}

/// <summary>Feeds the pet from the stock or with the free meal. The button for the free meal shows when the next one is ready.</summary>
public sealed class PetFeedButtonController(bool feedFree) : PetCareButton(
    feedFree ? Buttons.Green : Buttons.Blue,
    feedFree ? Pictures.PetMeal : Pictures.ResourceFood,
    Texts.ScreenPetsFeed,
    countsOnPicture: !feedFree)
{
    private static readonly TimeSpan Second = TimeSpan.FromSeconds(1);

    [Inject] private readonly IPetsModel _petsModel = null!;
    [Inject] private readonly IPlayerController _playerController = null!;
    [Inject] private readonly ISyncDataManager _syncDataManager = null!;

    protected override void Created()
    {
        if (!feedFree)
        {
            _petsModel.CountFeed.Subscribe(count =>
            {
                Count.SetKey(Texts.EmptyTextFieldParam1, StringFormatHelper.ConvertValueToKPrefix(count));
                LooksDisabled = count <= 0;
            }).AddTo(Lifetime);
            return;
        }

        _playerController.FreeFeedTime.Subscribe(_ => ShowTime()).AddTo(Lifetime);
        Observable.Interval(Second).Subscribe(_ => ShowTime()).AddTo(Lifetime);
    }

    private void ShowTime()
    {
        var next = _playerController.FreeFeedTime.CurrentValue + _petsModel.FreeFeedDelayTime;
        var left = TimeSpan.FromSeconds(Math.Round((next - _syncDataManager.GetServerTime()).TotalSeconds));
        LooksDisabled = left >= Second;
        if (left < Second)
        {
            Count.SetKey(Texts.ScreenPetsFree);
        }
        else
        {
            Count.SetKey(Texts.EmptyTextFieldParam1, StringFormatHelper.ConvertTimeToCountdown(left));
        }
    }
}

/// <summary>Trains the pet with the experience in stock.</summary>
public sealed class PetExpButtonController() : PetCareButton(
    Buttons.Purple, Pictures.ResourceExperience, Texts.ScreenPetsTrain, countsOnPicture: false)
{
    private readonly SerialDisposable _handler = new();
    [Inject] private readonly IPetsModel _petsModel = null!;

    /// <summary>Shows from now on whether this pet can be trained. One on the highest level can't.</summary>
    public void Follow(IPet pet) => _handler.Disposable = _petsModel.CountBoosters
        .CombineLatest(pet.Level, (count, level) => (count, level))
        .Subscribe(state =>
        {
            Count.Text = StringFormatHelper.ConvertValueToKPrefix(state.count);
            LooksDisabled = state.count <= 0 || _petsModel.GetPet(pet.Bonus, state.level + 1) is null;
        });

    protected override void Destroyed()
    {
        _handler.Dispose();
        base.Destroyed();
    }
}
