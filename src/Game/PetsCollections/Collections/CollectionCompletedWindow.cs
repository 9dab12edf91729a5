/*
 * Shows the finished album with up to three rewards, then claims them through the collections
 * controller. The constructor builds the nodes and a line for each reward it can show; Created
 * fills in the texts that need the injected text table; Begin plays the entrance and counts the
 * sums up. The list of rewards and lines ties these steps together. Collect finishes the entrance
 * at once before the base window goes on, and Claim makes the request.
 */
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
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Celebrates a full album, counts its rewards up and pays them.</summary>
public sealed class CollectionCompletedWindow : GiftWindow<CollectionCompletedWindow>, IWindowAnalytics
{
    private const float StepTime = 0.25f;
    private const float CountTime = 0.75f;
    private const float RibbonScale = 4;
    private const float LightDegreesPerSecond = 90;
    private const float PartyTime = 0.9f;
    private const float PartyStays = 4;
    private const int ShownRewards = 3;
    private const float RewardsWidth = 1020;
    private const float WidestReward = 480;

    private readonly CombinedCollectionModel _currentCollection;
    /// <summary>
    /// Filled by the constructor, in the order of the album's rewards. Created and Begin walk
    /// through it, so a reward that Show leaves out gets neither text nor count.
    /// </summary>
    private readonly List<(CollectionRewardSettings Reward, CollectionRewardController Line)> _rewards = [];
    private readonly Node _ribbon = Ribbon(Texts.CollectionWindowCompletedTitle, (110, 190, 860, 229), 88);
    private readonly Node _album;
    private readonly Party _party = new() { Place = (0, 0, 1080, 1080) };
    private readonly Label _titleText = new("") { Font = Fonts.Spin, FontSize = 54, Place = (90, 956, 900, 76) };
    private readonly Label _youWonText = new(Texts.CollectionWindowCompletedWonLabel) { Font = Fonts.Counter, Place = (90, 1060, 900, 60) };
    [Inject] private readonly ITextTable _texts = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly IGlobalCollectionsController _controller = null!;
    /// <summary>
    /// Null until Begin has run, so Collect asks before it completes it.
    /// </summary>
    private Sequence? _startSequence;

    public CollectionCompletedWindow(CombinedCollectionModel collection)
        : base(720, Texts.CommonCollect, (280, 1490, 520, 164), Glory.Cards)
    {
        _currentCollection = collection;
        // The spinner comes from the base window, so it is looked up and not built here.
        Find<Spinner>()!.DegreesPerSecond = LightDegreesPerSecond;
        Goods.Place = ((Stage.Width - RewardsWidth) / 2, 1134, RewardsWidth, 300);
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
            // Position 1 puts the emblem between the album picture and the count, so the count
            // stays on top.
            _album.Insert(1, new Picture(emblem) { Place = (107, 108, 210, 210) });
        }

        Children = [_party, _ribbon, _album, _titleText, _youWonText, Goods, CollectButton];
        CollectionRewardSettings[] rewards = [.. collection.Rewards.Take(ShownRewards)];
        // Shares the row so that the items and the gaps between them fill 1020. With three rewards
        // and a spacing of 30, (1020 + 30) / 3 - 30 = 320 each, and 3 * 320 + 2 * 30 = 1020. A
        // lone reward would get 1020 and is held to 480. The Max keeps the divisor from being 0
        // when there are no rewards.
        float width = Math.Min(WidestReward, ((RewardsWidth + Goods.Spacing) / Math.Max(1, rewards.Length)) - Goods.Spacing);
        foreach (var reward in rewards)
        {
            Show(reward, width);
        }
    }

    protected override void Created()
    {
        // Waits for Created because the injected text table is not there yet in the constructor.
        _titleText.SetKey(Texts.CollectionWindowCompletedText, new Translated(_texts, _currentCollection.Title));
        foreach (var (reward, line) in _rewards)
        {
            // Chests and pets have a name and no sum, so their lines are written now. The lines of
            // the other rewards stay empty for CountUp.
            if (reward.type == CollectionDataRewardType.Chest)
            {
                line.SetKey(NameOfChest(reward.value));
            }
            else if (reward.type == CollectionDataRewardType.UnlockPet)
            {
                TextKey name = new(reward.type.GetRewardName() + reward.value);
                line.SetKey(Texts.CollectionWindowCompletedRewardPet, new Translated(_texts, name));
            }
        }
    }

    protected override void Begin()
    {
        _audio.PlaySound(Sounds.AlbumFilled);
        (_ribbon.Scale, _youWonText.Scale, _album.Scale, _titleText.Scale, Goods.Scale, CollectButton.Scale) = (RibbonScale, 0, 0, 0, 0, 0);
        // Three steps of 0.25 seconds: ribbon and "won" label, album and title, then goods and
        // button. The party starts after the second step. Breathe is set at 3 * 0.25 = 0.75
        // seconds, when the button has reached its full size; earlier, both would change its
        // scale.
        _startSequence = Motions.Sequence().OwnedBy(this)
            .Append(_ribbon.ScaleTo(1, StepTime, from: RibbonScale)).Join(Grow(_youWonText))
            .Append(Grow(_album)).Join(Grow(_titleText)).Call(() => _party.Fall(PartyTime, PartyStays))
            .Append(Grow(Goods)).Join(Grow(CollectButton)).InsertCall(3 * StepTime, Breathe);
        // The first reward counts while the goods grow; the later ones are appended, so the sums
        // run one after another. Three sums take 0.75 seconds each. A reward without a sum adds
        // nothing and causes no pause.
        foreach (var (place, (reward, line)) in _rewards.Index())
        {
            if (CountUp(reward, line) is { } count)
            {
                _startSequence = place == 0 ? _startSequence.Join(count) : _startSequence.Append(count);
            }
        }
    }

    protected override Task Collect()
    {
        // The player sees the whole sums before they fly to the counters.
        _startSequence?.Complete();
        return base.Collect();
    }

    /// <summary>
    /// An empty list of goods means that nothing was paid, and the claim counts as failed.
    /// </summary>
    protected override async Task<bool> Claim() => await _controller.Collect(_currentCollection.Id) is not [];

    /// <summary>
    /// A click that reaches the window works like the button, so the player need not aim. While the
    /// scale is still 0 the button has not appeared, and the click does nothing.
    /// </summary>
    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick && CollectButton.Scale > 0)
        {
            CollectButton.Click();
        }
    }

    private static Tween Grow(Node node) => node.ScaleTo(1, StepTime, from: 0);

    /// <summary>
    /// An unknown chest falls back to the light one, so the line is never without a name.
    /// </summary>
    private static TextKey NameOfChest(string chest) => chest switch
    {
        "chest_2" => Texts.CollectionWindowCompletedRewardChestMedium,
        "chest_3" => Texts.CollectionWindowCompletedRewardChestHeavy,
        _ => Texts.CollectionWindowCompletedRewardChestLight,
    };

    /// <summary>
    /// Goods that fit a RewardItem are handed to Offer along with their line. A pet does not, so
    /// its picture is added straight to the row, named after the reward's value. Anything else is
    /// left out, though it was counted for the width.
    /// </summary>
    private void Show(CollectionRewardSettings reward, float width)
    {
        if (RewardItem.Of(reward.type, reward.value) is { } goods)
        {
            CollectionRewardController line = new(GoodsPictures.Of(goods), width);
            _rewards.Add((reward, line));
            Offer(goods, line);
        }
        else if (reward.type == CollectionDataRewardType.UnlockPet)
        {
            _rewards.Add((reward, Goods.Add(new CollectionRewardController(new PictureId($"pet/{reward.value}-face"), width))));
        }
    }

    // The line stays empty until its turn has come.
    private Tween? CountUp(CollectionRewardSettings reward, CollectionRewardController line)
    {
        // Null for chests and pets, whose lines Created has already written.
        TextKey? key = reward.type switch
        {
            CollectionDataRewardType.Coins => Texts.CollectionWindowCompletedRewardCoins,
            CollectionDataRewardType.Energy => Texts.CollectionWindowCompletedRewardSpins,
            CollectionDataRewardType.Food => Texts.CollectionWindowCompletedRewardFood,
            CollectionDataRewardType.PetExperience => Texts.CollectionWindowCompletedRewardPetExp,
            _ => null,
        };
        // No amount, or one of 0, gives no tween, and the caller skips it.
        return key is { } text && RewardItem.Of(reward.type, reward.value) is { Amount: > 0 and var amount }
            ? Motions.Count(0, amount, Write, CountTime)
            : null;

        void Write(long now)
        {
            if (now > 0)
            {
                // Coins are shortened, as their sums can be long; the others show all digits.
                line.SetKey(text, reward.type == CollectionDataRewardType.Coins ? RewardText.Short(now) : $"{now}");
            }
        }
    }
}
