using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Protocol.PetsCollections;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Celebrates a full album, counts its rewards up and pays them.</summary>
public sealed class CollectionCompletedWindow : SpotlightWindow<CollectionCompletedWindow>, IWindowAnalytics
{
    private const float StepTime = 0.25f;
    private const float CountTime = 0.75f;
    private const float TitleScale = 4;
    private const int ShownRewards = 3;

    private static readonly ParticleStyle Confetti = new(
        Pictures.FxConfetti1, Pictures.FxConfetti2, Pictures.FxConfetti3, Pictures.FxConfetti4, Pictures.FxConfetti5, Pictures.FxConfetti6)
    {
        Speed = (700, 1700), Direction = (50, 130), Gravity = new Vector2(0, -1500), Drag = 0.6f,
        Life = (1.6f, 2.8f), Size = (34, 62), EndSize = 1, Spin = (-360, 360),
    };

    private readonly CombinedCollectionModel _currentCollection;
    private readonly Emitter _confetti = new(Confetti) { Place = (240, 1000, 600, 40) };
    private readonly Node _goodJobTitle;
    private readonly Picture _icon = new(Pictures.CollectionsAlbumLocked) { Place = (320, 480, 440, 440), Scale = 0 };
    private readonly Label _titleText = new("") { Font = Fonts.Button, Wraps = true, Place = (100, 950, 880, 90) };
    private readonly Label _youWonText = new(Texts.CollectionWindowCompletedWonLabel) { Font = Fonts.SmallButton, Place = (240, 1060, 600, 70), Scale = 0 };
    private readonly Column _rewards = new() { Place = (140, 1140, 800, 300), Spacing = 14, Scale = 0 };
    [Inject] private readonly ITextTable _texts = null!;
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly IGlobalCollectionsController _controller = null!;

    public CollectionCompletedWindow(CombinedCollectionModel collection)
        : base(lightHeight: 700)
    {
        _currentCollection = collection;
        _icon.Id = collection.Sprite ?? _icon.Id;
        Add(_goodJobTitle = new Node
        {
            Place = (130, 210, 820, 186),
            Children =
            [
                new Picture(Pictures.WindowRibbon) { Anchor = Anchor.Stretch },
                new Label(Texts.CollectionWindowCompletedTitle) { Font = Fonts.Title, Place = (165, 30, 490, 100) },
            ],
        });
        Add(_icon);
        Add(_titleText);
        Add(_youWonText);
        Add(_rewards);
        Add(_confetti);
        Add(CollectButton = new Button(Buttons.Green.Large(), Texts.CommonCollect) { Place = (320, 1520, 440, 140), Scale = 0, Pressed = OnCollect });
    }

    public Button CollectButton { get; }

    /// <summary>What a chest is called that comes with an album.</summary>
    public static TextKey NameOfChest(string chest) => chest switch
    {
        "chest_2" => Texts.CollectionWindowCompletedRewardChestMedium,
        "chest_3" => Texts.CollectionWindowCompletedRewardChestHeavy,
        _ => Texts.CollectionWindowCompletedRewardChestLight,
    };

    protected override void Created() =>
        _titleText.SetKey(Texts.CollectionWindowCompletedText, new Translated(_texts, _currentCollection.Title));

    protected override void Begin()
    {
        _audioManager.PlaySound(Sounds.BuildingLevelUp);
        var sequence = Motions.Sequence().OwnedBy(this)
            .Append(_goodJobTitle.ScaleTo(1, StepTime, from: TitleScale))
            .Join(Pop(_youWonText, StepTime))
            .Append(Pop(_icon, StepTime))
            .Call(() => _confetti.Burst(90))
            .Append(Pop(_rewards, StepTime))
            .Join(Pop(CollectButton, StepTime));
        foreach (var (place, reward) in _currentCollection.Rewards.Take(ShownRewards).Index())
        {
            var line = _rewards.Add(new Label("") { Font = Fonts.Button, FontSize = 52 });
            Write(line, reward.type, reward.value);
            if (!IsCounted(reward.type) || !long.TryParse(reward.value, NumberStyles.None, CultureInfo.InvariantCulture, out long amount))
            {
                continue;
            }

            Write(line, reward.type, "0");
            var counting = Motions.To(0, 1, CountTime, share => Write(line, reward.type, RewardText.Short((long)(amount * (double)share))));
            sequence = place == 0 ? sequence.Join(counting) : sequence.Append(counting);
        }
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick)
        {
            OnCollect();
        }
    }

    private static bool IsCounted(CollectionDataRewardType type) => type
        is CollectionDataRewardType.Coins or CollectionDataRewardType.Energy or CollectionDataRewardType.Food or CollectionDataRewardType.PetExperience;

    private static void Write(Label line, CollectionDataRewardType type, string value)
    {
        TextKey? key = type switch
        {
            CollectionDataRewardType.UnlockPet => Texts.CollectionWindowCompletedRewardPet,
            CollectionDataRewardType.Coins => Texts.CollectionWindowCompletedRewardCoins,
            CollectionDataRewardType.Energy => Texts.CollectionWindowCompletedRewardSpins,
            CollectionDataRewardType.Food => Texts.CollectionWindowCompletedRewardFood,
            CollectionDataRewardType.PetExperience => Texts.CollectionWindowCompletedRewardPetExp,
            CollectionDataRewardType.Chest => NameOfChest(value),
            _ => null,
        };
        if (key is { } known)
        {
            line.SetKey(known, value);
        }
    }

    private void OnCollect()
    {
        // One click is enough: the second would ask for the same reward again.
        if (CollectButton.Interactable)
        {
            CollectButton.Interactable = false;
            Collect().Forget();
        }
    }

    private async Task Collect()
    {
        try
        {
            await _controller.Collect(_currentCollection.Id);
        }
        finally
        {
            Close();
        }
    }
}
