Console.WriteLine("HoardQuest");
